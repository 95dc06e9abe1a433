import { request } from '@/commons/request'

const paths = {
  articleTotalTags: 'api/v1/system/topic/select',
  articleTagAdd: 'api/v1/system/topic/quick-add',
}

/** A topic that people put on what they publish. */
export type Tag = { id: string; name: string }

/** Tags of one type; without a type, all. */
export async function getTotalTags(typeId = ''): Promise<Tag[]> {
  return (await request.get<Tag[] | null>(paths.articleTotalTags, { typeId, topicName: '' })) ?? []
}

/** Gives the new tag, or the one that has the name already. `typeName` is the name of its type. */
export function addArticleTag(tag: {
  name: string
  typeName: string
  rootOrganizationId: string
}): Promise<Tag> {
  return request.post(paths.articleTagAdd, tag)
}
