import type { StudyQuery } from '@/api/record/study'
import type { ListFilter, ListOrder } from '@/commons/lists/listKind'
import { recordStrings } from './i18n/records'

/** What courses and learning paths can both be narrowed by. */
export function studyFilters(): {
  isRequired: ListFilter<StudyQuery['isRequired']>
  studyTimeOrder: ListOrder<StudyQuery['studyTimeOrder']>
} {
  const { require, learnTime, filterRequire } = recordStrings.myCourse
  return {
    isRequired: { label: require, options: optionsOf(['', '1', '0'], filterRequire) },
    studyTimeOrder: { label: learnTime, newestFirst: 'desc', oldestFirst: 'asc' },
  }
}

/** The values of a filter with their words, in the same order. */
export function optionsOf<const Value extends string>(
  values: readonly Value[],
  words: readonly string[],
): { value: Value; text: string }[] {
  return values.map((value, at) => ({ value, text: words[at]! }))
}
