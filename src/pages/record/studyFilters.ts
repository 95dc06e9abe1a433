/*
 * Builds the filter and the order shared by the lists of courses and learning paths.
 */
import type { StudyQuery } from '@/api/record/study'
import { optionsOf, type ListFilter, type ListOrder } from '@/commons/lists/listKind'
import { recordStrings } from './i18n/records'

/** What courses and learning paths can both be narrowed by. */
export function studyFilters(): {
  isRequired: ListFilter<StudyQuery['isRequired']>
  studyTimeOrder: ListOrder<StudyQuery['studyTimeOrder']>
} {
  const { require, learnTime, filterRequire } = recordStrings.myCourse
  // The values follow the order of their texts: '1' belongs to filterRequire[1], which studied.ts
  // also shows as the mark of a required course.
  return {
    isRequired: { label: require, options: optionsOf(['', '1', '0'], filterRequire) },
    studyTimeOrder: { label: learnTime, newestFirst: 'desc', oldestFirst: 'asc' },
  }
}
