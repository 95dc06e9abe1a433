/*
 * Holds the choices that narrow the knowledge list and translates them in two directions:
 * `filterOf` makes the platform's query from them, `filterTabs` the labels of the filter bar.
 * `noChoices` is the state in which no tab counts as set. The option lists serve both the choosing
 * and the labels, so a tab reads the same as the option behind it.
 */
import type { Category } from '@/api/categories'
import { knowledgeTypes, type KnowledgeFilter, type KnowledgeType } from '@/api/knowledge'
import { beginningOf } from '@/commons/filters'
import { knowledgeStrings } from './i18n'
import { knowledgeListStrings as texts } from './i18n/knowledgeList'

/** What a learner has chosen to narrow the knowledge list. */
export type KnowledgeChoices = {
  /** Of the first three levels. */
  category: Category | null
  /** The fourth level, below a chosen third; and the one chosen of it. */
  lastLevel: Category[]
  /**
   * Takes precedence over `category` in the query, so it has to be emptied when another category
   * is chosen.
   */
  lastCategory: Category | null
  type: KnowledgeType | ''
  order: KnowledgeFilter['orderType']
}

/**
 * A function, so that each caller gets an object and a `lastLevel` array of its own.
 */
export const noChoices = (): KnowledgeChoices => ({
  category: null,
  lastLevel: [],
  lastCategory: null,
  type: '',
  order: '0',
})

/** What the platform is asked for. */
export function filterOf(
  choices: KnowledgeChoices,
): Pick<KnowledgeFilter, 'categoryId' | 'type' | 'orderType'> {
  const { category, lastCategory, type, order } = choices
  // The deeper choice wins: with category 'a' and last category 'b', the platform is asked for 'b'
  // alone.
  return { categoryId: (lastCategory ?? category)?.id ?? '', type, orderType: order }
}

const { doc, excel, ppt, pdf, mp3, mp4, zip, other } = knowledgeTypes

/**
 * Texts are looked up at each call. Items of type `zip` go by the H5 text.
 */
export const typeOptions = (): { value: KnowledgeType | ''; text: string }[] => [
  { value: '', text: knowledgeStrings.knowledgeTypeAll },
  { value: doc, text: knowledgeStrings.knowledgeTypeDoc },
  { value: excel, text: knowledgeStrings.knowledgeTypeExcel },
  { value: ppt, text: knowledgeStrings.knowledgeTypePpt },
  { value: pdf, text: knowledgeStrings.knowledgeTypePdf },
  { value: mp3, text: knowledgeStrings.knowledgeTypeMp3 },
  { value: mp4, text: knowledgeStrings.knowledgeTypeMp4 },
  { value: zip, text: knowledgeStrings.knowledgeTypeH5 },
  { value: other, text: knowledgeStrings.knowledgeTypeOther },
]

/**
 * '0' is also what `noChoices` begins with and what `filterTabs` takes for not set; a new default
 * must change in all three.
 */
export const orderOptions = (): { value: KnowledgeChoices['order']; text: string }[] => [
  { value: '0', text: knowledgeStrings.knowledgeSortNew },
  { value: '1', text: knowledgeStrings.knowledgeSortHot },
  { value: '2', text: knowledgeStrings.knowledgeSortPraise },
]

export type KnowledgeFilterName = 'category' | 'type' | 'order'

/** The tabs of the filter bar: each tells what is chosen. */
export function filterTabs(
  choices: KnowledgeChoices,
): { name: KnowledgeFilterName; label: string; isSet: boolean }[] {
  const { category, type, order } = choices
  // A value that is not among the options gives an empty label.
  const textOf = <Value>(options: { value: Value; text: string }[], chosen: Value): string =>
    options.find(({ value }) => value === chosen)?.text ?? ''
  return [
    { name: 'category', label: category ? inShort(category.name) : texts.catalogue, isSet: !!category },
    { name: 'type', label: textOf(typeOptions(), type), isSet: type !== '' },
    { name: 'order', label: textOf(orderOptions(), order), isSet: order !== '0' },
  ]
}

/**
 * 'Work' has four characters and stays whole; 'Safety' has six, so it is cut by `beginningOf` and
 * gets dots.
 */
function inShort(name: string): string {
  return name.length > 4 ? `${beginningOf(name, 4)}...` : name
}
