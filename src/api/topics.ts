import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'
import { addFollow, deleteFollow } from './community/follows'
import { listByIds } from './inPortions'

const root = 'api/v1/course-study'

const paths = {
  topicsOf: (id: string) => `${root}/topic/${inPath(id)}`,
  topics: 'api/v1/system/topic/ids',
  topicTypes: 'api/v1/system/topic-type/front',
  topicsOfType: 'api/v1/system/topic/select-front',
}

/** Those of group 1 have a page of their own. */
export type Topic = { id: string; name: string; group?: number }

export async function fetchTopicsOf(courseOrSubjectId: string): Promise<Topic[]> {
  const links = await request.list<{ topicId: string }>(paths.topicsOf(courseOrSubjectId))
  return getTopics(links.map(({ topicId }) => topicId))
}

export function getTopics(ids: readonly string[]): Promise<Topic[]> {
  return listByIds(paths.topics, ids)
}

export function fetchTopicTypes(): Promise<Topic[]> {
  return request.list(paths.topicTypes, { status: 1 })
}

export function fetchTopicsOfType(typeId: string): Promise<Topic[]> {
  const params = { pageSize: 1000, page: 1, typeId }
  return request.list(paths.topicsOfType, params)
}

/** Gives the id of the follow, by which it is taken back. */
export const followTopic = (topicId: string): Promise<string> => addFollow(topicId, 2)
export const unfollowTopic = deleteFollow
