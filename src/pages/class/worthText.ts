import type { ClassInfo } from '@/api/class/classInfo'
import { homeStrings } from './i18n/homeStrings'

/** Hours and credits, for example "24学时 丨 3.5学分". */
export function worthText({ courseHour, credit }: Pick<ClassInfo, 'courseHour' | 'credit'>): string {
  const { none, hours, credits } = homeStrings
  const inWhole = (hundredths = 0): number | string => hundredths / 100 || none
  return `${hours(inWhole(courseHour))} 丨 ${credits(inWhole(credit))}`
}
