import type { ClassInfo } from '@/api/class/classInfo'
import { studyTerms } from '@/commons/i18n/studyTerms'
import { homeStrings } from './i18n/homeStrings'

/** Hours and credits, for example "24学时 丨 3.5学分". */
export function worthText({ courseHour, credit }: Pick<ClassInfo, 'courseHour' | 'credit'>): string {
  const inWhole = (hundredths = 0): number | string => hundredths / 100 || homeStrings.none
  return `${studyTerms.hours(inWhole(courseHour))} 丨 ${studyTerms.credits(inWhole(credit))}`
}
