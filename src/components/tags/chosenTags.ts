import type { Topic } from '@/api/topics'
import { showToast } from '@/commons/toast'
import { tagTexts as texts } from './tagTexts'

export const mostTags = 5

const isSame = (one: Topic, other: Topic): boolean => String(one.id) === String(other.id)

export function withoutTag(chosen: readonly Topic[], tag: Topic): readonly Topic[] {
  return chosen.filter((other) => !isSame(other, tag))
}

export function withTag(chosen: readonly Topic[], tag: Topic): readonly Topic[] {
  return [...withoutTag(chosen, tag), { id: tag.id, name: tag.name }].slice(0, mostTags)
}

/** Takes a chosen tag off, and adds another one at the end. With no room left it says so, and they stay the same. */
export function toggledTag(chosen: readonly Topic[], tag: Topic, most = mostTags): readonly Topic[] {
  if (chosen.some((other) => isSame(other, tag))) return withoutTag(chosen, tag)
  if (chosen.length < most) return [...chosen, { id: tag.id, name: tag.name }]
  showToast(texts.tooMany(most), { duration: 3000 })
  return chosen
}
