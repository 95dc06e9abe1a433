/*
 * Names a day by its numbers: "2020-12-24" gives 12, 24 and weekday 4.
 */
import { dayStrings } from '../i18n/dayStrings'
import { weekdayOf } from './classDays'

/** For example "12月24日 周四". */
export function dayNameOf(day: string): string {
  const [, month, date] = day.split('-').map(Number)
  return dayStrings.dayName(month!, date!, weekdayOf(day))
}
