import { inPath } from '@/commons/inPath'
import { request } from '@/commons/request'

const root = 'api/v1/course-study'

const paths = {
  topicsOf: (id: string) => `${root}/topic/${inPath(id)}`,
  topics: 'api/v1/system/topic/ids',
  topicTypes: 'api/v1/system/topic-type/front',
  follows: 'api/v1/ask-bar/attention',
  topicsOfType: 'api/v1/system/topic/select-front',
}

/** Those of group 1 have a page of their own. */
export type Topic = { id: string; name: string; group?: number }

export async function fetchTopicsOf(courseOrSubjectId: string): Promise<Topic[]> {
  const links = await request.get<{ topicId: string }[] | null>(paths.topicsOf(courseOrSubjectId))
  if (!links?.length) return []
  return getTopics(links.map(({ topicId }) => topicId))
}

export async function getTopics(ids: readonly string[]): Promise<Topic[]> {
  return (await request.get<Topic[] | null>(paths.topics, { ids: ids.join() })) ?? []
}

export async function fetchTopicTypes(): Promise<Topic[]> {
  return (await request.get<Topic[] | null>(paths.topicTypes, { status: 1 })) ?? []
}

export async function fetchTopicsOfType(typeId: string): Promise<Topic[]> {
  const params = { pageSize: 1000, page: 1, typeId }
  return (await request.get<Topic[] | null>(paths.topicsOfType, params)) ?? []
}

/** Gives the id of the follow, by which it is taken back. */
export async function followTopic(topicId: string): Promise<string> {
  const form = { businessId: topicId, businessType: 2 }
  return (await request.post<{ id: string }>(paths.follows, form)).id
}

export async function unfollowTopic(followId: string): Promise<void> {
  await request.delete(`${paths.follows}/${inPath(followId)}`)
}
