import type { SubjectFilter } from '@/api/path'
import type { Topic } from '@/api/topics'
import { studyTerms } from '@/commons/i18n/studyTerms'
import { subjectListStrings as texts } from './i18n/subjectList'

/** What a learner has chosen to narrow the list of learning paths. */
export type SubjectChoices = {
  owner: SubjectFilter['companyType']
  order: SubjectFilter['orderBy']
  topicType: Topic | null
  /** Null: all topics of the type. */
  topic: Topic | null
}

export const noChoices = (): SubjectChoices => ({ owner: '0', order: '0', topicType: null, topic: null })

/** What the platform is asked for. */
export function filterOf(choices: SubjectChoices): Omit<SubjectFilter, 'page' | 'pageSize'> {
  const { owner, order, topicType, topic } = choices
  return {
    companyId: 1,
    publishClient: 2,
    order: 2,
    orderBy: order,
    companyType: owner,
    topicTypeId: topicType?.id ?? '',
    topicId: topic?.id ?? '',
  }
}

export type SubjectFilterName = 'owner' | 'order' | 'topic'
type FilterTab = { name: SubjectFilterName; label: string; isSet: boolean }

/** The tabs of the filter bar: each tells what is chosen. */
export function filterTabs({ owner, order, topicType, topic }: SubjectChoices): FilterTab[] {
  return [
    {
      name: 'owner',
      label: owner === '0' ? texts.owner : studyTerms.owners[owner],
      isSet: owner !== '0',
    },
    { name: 'order', label: texts.orders[order], isSet: order !== '0' },
    { name: 'topic', label: (topic ?? topicType)?.name ?? texts.anyTopic, isSet: !!topicType },
  ]
}
