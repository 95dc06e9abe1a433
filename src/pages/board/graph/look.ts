import type { CourseStatistics } from '@/api/knowledgeMap'
import { studyTerms } from '@/commons/i18n/studyTerms'
import { families, nodeKinds, type Family, type MapNode } from '@/store/board/mapNode'
import { knowledgeMapStrings } from './texts'

export const mapGround = 'rgb(28, 35, 49)'

/** By family. The tint is that of a name's ground. */
export const colors: Record<Family, { color: string; tint: string }> = {
  [families.content]: { color: 'rgba(226, 117, 20, 1)', tint: 'rgba(223, 140, 47, 0.1)' },
  [families.subordinate]: { color: 'rgba(21, 185, 214, 1)', tint: 'rgba(40, 220, 222, 0.1)' },
  [families.post]: { color: 'rgba(21, 153, 67, 1)', tint: 'rgba(57, 204, 108, 0.1)' },
  [families.position]: { color: 'rgba(230, 52, 73, 1)', tint: 'rgba(230, 84, 101, 0.1)' },
  [families.tags]: { color: 'rgba(136, 133, 233, 1)', tint: 'rgba(136, 133, 233, 0.1)' },
  [families.interested]: { color: 'rgba(210, 85, 56, 1)', tint: 'rgba(246, 130, 103, 0.1)' },
}

export const sizes = { learner: 80, ring: 70, circle: 55, selectedCircle: 65, dot: 5 }

/** How far a node reaches from its place, with its name. */
export type Room = { aside: number; above: number; below: number }

const { course, subject, content, interested, subordinate, tags } = nodeKinds
const wholeKinds: Partial<Record<number, keyof typeof knowledgeMapStrings.rings>> = {
  [content]: 'content',
  [interested]: 'interested',
  [subordinate]: 'subordinate',
  [tags]: 'tags',
}

export function roomOf(node: MapNode): Room {
  if (node.disType === course || node.disType === subject) {
    const state = stateOf(node)
    const width = 16 + widthOf(node.showName) + (state ? 6 + widthOf(state) : 0)
    return { aside: width / 2, above: 3, below: 34 }
  }
  const radius = sizes.ring / 2
  return { aside: radius, above: radius, below: radius }
}

/** In px, at a size of 10. */
function widthOf(text: string): number {
  return [...text].reduce((sum, sign) => sum + (isWide(sign) ? 10 : 6), 0)
}

const isWide = (sign: string): boolean => sign > '\u2e80'

/** How the learner stands with a course, where somebody has said whether they have to study it. */
export function stateOf({ isRequired, finishStatus }: MapNode): string {
  if (isRequired == null) return ''
  const required = knowledgeMapStrings.required[isRequired === 1 ? 1 : 0]
  return `${required}/${studyTerms.sectionStatus[finishStatus ?? 0]}`
}

/** What a node is called, whole. */
export function nameOf({ disType, originalName }: MapNode): string {
  const kind = wholeKinds[disType]
  return kind ? knowledgeMapStrings.rings[kind] : originalName
}

/** The text in a circle: two short lines. */
export function circleText(node: MapNode, statistics?: CourseStatistics): string {
  const kind = wholeKinds[node.disType]
  const name = kind ? knowledgeMapStrings.rings[kind] : node.showName
  if (node.disType === content && statistics) {
    const { requiredNum = 0, electiveNum = 0, requiredFinishNum = 0, electiveFinishNum = 0 } = statistics
    const total = requiredNum + electiveNum
    if (total) return `${name}\n${requiredFinishNum + electiveFinishNum}/${total}`
  }
  return inTwoLines(name)
}

export function inTwoLines(name: string): string {
  if (![...name].some(isWide)) return inWords(name)
  const { length } = name
  if (length <= 3) return name
  if (length === 4) return `${name.slice(0, 2)}\n${name.slice(2)}`
  return `${name.slice(0, 3)}\n${name.slice(3, 6)}${length > 6 ? '...' : ''}`
}

/** Names in letters are broken between words, where they can be. */
function inWords(name: string): string {
  const [first = '', ...rest] = name.split(' ')
  const short = (word: string): string => (word.length > 8 ? `${word.slice(0, 7)}…` : word)
  return [first, rest.join(' ')].filter(Boolean).map(short).join('\n')
}
