import type { Category, CourseCompany, CourseFilter } from '@/api/course'
import type { Topic } from '@/api/topics'
import { studyTerms } from '@/commons/i18n/studyTerms'
import { componentsStrings } from '@/components/i18n'
import { studyStrings } from './i18n'
import { courseListStrings as texts } from './i18n/courseList'

/** What a learner has chosen to narrow the course list. */
export type CourseChoices = {
  /** Whose courses: "0" everybody's, as before any choice. */
  owner: CourseFilter['companyType']
  order: CourseFilter['orderBy']
  /** The firm whose categories are shown; null: the first, and the courses of all. */
  company: CourseCompany | null
  /** Of the first three levels. */
  category: Category | null
  /** The fourth level, below a chosen third; and the one chosen of it. */
  lastLevel: Category[]
  lastCategory: Category | null
  topicType: Topic | null
  /** Null: all topics of the type. */
  topic: Topic | null
}

export const noChoices = (): CourseChoices => ({
  owner: '',
  order: '0',
  company: null,
  category: null,
  lastLevel: [],
  lastCategory: null,
  topicType: null,
  topic: null,
})

/** Stands in the list of firms for all the others, which have no categories here. */
export const otherCompanies = 'other'

/** What the platform is asked for. A category of the last level belongs to no firm. */
export function filterOf(choices: CourseChoices): Omit<CourseFilter, 'page' | 'pageSize'> {
  const { company, category, lastCategory, topicType, topic } = choices
  return {
    type: 0,
    publishClient: 2,
    order: 2,
    orderBy: choices.order,
    companyType: choices.owner,
    companyId: (!lastCategory && company?.id) || '',
    categoryId: company?.id === otherCompanies ? undefined : ((lastCategory ?? category)?.id ?? ''),
    topicTypeId: topicType?.id ?? '',
    topicId: topic?.id ?? '',
  }
}

/** Entries without a name of their own carry the key of a text. */
export function companyNameOf({ name, shortName }: CourseCompany): string {
  const texts: Partial<Record<string, string>> = componentsStrings.companyName
  return shortName || texts[name] || name
}

export type CourseFilterName = 'owner' | 'category' | 'order' | 'topic'
type FilterTab = { name: CourseFilterName; label: string; isSet: boolean }

/** The tabs of the filter bar: each tells what is chosen. */
export function filterTabs(choices: CourseChoices): FilterTab[] {
  const { owner, order, company, category, lastCategory, topicType, topic } = choices
  const isOwned = owner !== '' && owner !== '0'
  const orders = {
    0: studyStrings.courseTopNew,
    1: studyStrings.courseTopHot,
    2: studyStrings.courseTopPraise,
  }
  return [
    { name: 'owner', label: isOwned ? studyTerms.owners[owner] : texts.owner, isSet: isOwned },
    {
      name: 'category',
      label: (lastCategory ?? category)?.name ?? (company ? companyNameOf(company) : studyStrings.courseAll),
      isSet: !!category || !!company?.id,
    },
    { name: 'order', label: orders[order], isSet: order !== '0' },
    { name: 'topic', label: (topic ?? topicType)?.name ?? texts.anyTopic, isSet: !!topicType },
  ]
}
