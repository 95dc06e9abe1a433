import type { WritableComputedRef } from 'vue'
import { knowledgeTypes, type KnowledgeType, type PublishedKnowledge } from '@/api/knowledge'
import type { Topic } from '@/api/topics'
import type { UploadedFile } from '@/api/files'
import { useDraft, type Draft } from '@/commons/drafts/useDraft'

/** What a learner is about to publish. Each screen changes a part of it. */
export type NewKnowledge = {
  name: string
  categoryId: string
  categoryName: string
  /** One picture or one video. */
  file: UploadedFile | null
  isFilm: boolean
  /** 0 everybody, 1 the publisher's own department. */
  range: 0 | 1
  /** Points that a download costs, as typed. */
  score: string
  tags: readonly Topic[]
  description: string
}

export const nothingNew: NewKnowledge = {
  name: '',
  categoryId: '',
  categoryName: '',
  file: null,
  isFilm: false,
  range: 0,
  score: '',
  tags: [],
  description: '',
}

/** It survives a reload, a lapsed session and every way out but the one that asks first. */
export function useNewKnowledge(): {
  form: Draft<NewKnowledge>
  change: (news: Partial<NewKnowledge>) => void
} {
  const form = useDraft('new knowledge', nothingNew)
  return { form, change: (news) => (form.value = { ...form.value, ...news }) }
}

const noTags: readonly Topic[] = []

/** The tags as they are being chosen: the form has them once they are saved. */
export function usePickedTags(): WritableComputedRef<readonly Topic[]> {
  return useDraft('new knowledge tags', noTags)
}

/** Null while no file is there. */
export function toPublish({
  file,
  isFilm,
  range,
  score,
  tags,
  name,
  categoryId,
  description,
}: NewKnowledge): PublishedKnowledge | null {
  if (!file) return null
  const type: KnowledgeType = isFilm ? knowledgeTypes.mp4 : knowledgeTypes.other
  return {
    name,
    categoryId,
    description,
    source: 0,
    resourceId: file.id,
    fileName: file.fileName ?? file.path.slice(file.path.lastIndexOf('/') + 1),
    type,
    integral: score,
    shareScope: range,
    topicIds: tags.map(({ id }) => id).join(),
  }
}
