import type { CourseStatistics } from '@/api/knowledgeMap'
import { studyTerms } from '@/commons/i18n/studyTerms'
import {
  categories,
  isCourseOrPath,
  isWide,
  nodeKinds,
  type Category,
  type GraphNode,
} from '@/store/board/graphNode'
import { knowledgeMapStrings } from '../i18n/graph'

export const graphGround = 'rgb(28, 35, 49)'

type Tones = {
  color: string
  /** For words: the colour is too dark to be read at their size. */
  name: string
  /** A name's ground: a tenth of the colour. It hides the links behind it. */
  tint: string
  /** White words stand on it. */
  deep: string
}
const tones = (color: string, name: string, tint: string, deep: string): Tones => ({
  color,
  name,
  tint,
  deep,
})

export const colors: Record<Category, Tones> = {
  [categories.content]: tones('rgba(226, 117, 20, 1)', '#eba15f', '#302e31', '#935420'),
  [categories.subordinate]: tones('rgba(21, 185, 214, 1)', '#60cfe3', '#1d3642', '#187d94'),
  [categories.post]: tones('rgba(21, 153, 67, 1)', '#60ba7f', '#1f3437', '#186a3c'),
  [categories.position]: tones('rgba(230, 52, 73, 1)', '#ee7583', '#302836', '#952d3f'),
  [categories.tags]: tones('rgba(136, 133, 233, 1)', '#aeacf0', '#272d43', '#5d5e9f'),
  [categories.interested]: tones('rgba(210, 85, 56, 1)', '#e08b78', '#322d36', '#894135'),
}

/** How far a node reaches from its place, with its name: to the sides, towards the learner, and away from them. */
export type Room = { aside: number; near: number; far: number }

const { content, interested, subordinate, tags } = nodeKinds
const wholeKinds: Partial<Record<number, keyof typeof knowledgeMapStrings.wholeKinds>> = {
  [content]: 'content',
  [interested]: 'interested',
  [subordinate]: 'subordinate',
  [tags]: 'tags',
}

export function roomOf(node: GraphNode): Room {
  if (isCourseOrPath(node)) {
    const state = stateOf(node)
    const width = 16 + widthOf(node.showName) + (state ? 6 + widthOf(state) : 0)
    return { aside: width / 2, near: 3, far: 34 }
  }
  const radius = 70 / 2
  return { aside: radius, near: radius, far: radius }
}

/** In px, at a size of 10. */
function widthOf(text: string): number {
  return [...text].reduce((sum, sign) => sum + (isWide(sign) ? 10 : 6), 0)
}

/** How the learner stands with a course, where somebody has said whether they have to study it. */
export function stateOf({ isRequired, finishStatus }: GraphNode): string {
  if (isRequired == null) return ''
  const required = knowledgeMapStrings.required[isRequired === 1 ? 1 : 0]
  return `${required}/${studyTerms.sectionStatus[finishStatus ?? 0]}`
}

/** What a node is called, whole. */
export function nameOf({ disType, originalName }: GraphNode): string {
  const kind = wholeKinds[disType]
  return kind ? knowledgeMapStrings.wholeKinds[kind] : originalName
}

/** The text in a circle: two short lines. */
export function circleText(node: GraphNode, statistics?: CourseStatistics): string {
  const name = nameOf(node)
  const count = countOf(node, statistics)
  return count ? `${name}\n${count}` : inTwoLines(name)
}

/** How much of the courses is finished, where the node stands for all of them. */
export function countOf(node: GraphNode, statistics?: CourseStatistics): string {
  if (node.disType !== content || !statistics) return ''
  const { requiredNum = 0, electiveNum = 0, requiredFinishNum = 0, electiveFinishNum = 0 } = statistics
  const total = requiredNum + electiveNum
  return total ? `${requiredFinishNum + electiveFinishNum}/${total}` : ''
}

export function inTwoLines(name: string): string {
  if (![...name].every(isWide)) return inWords(name)
  const { length } = name
  if (length <= 3) return name
  if (length === 4) return `${name.slice(0, 2)}\n${name.slice(2)}`
  return `${name.slice(0, 3)}\n${name.slice(3, 6)}${length > 6 ? '...' : ''}`
}

/** Letters are narrower, and a line ends with a word where it can. */
function inWords(name: string): string {
  const first = lineOf(name, 48)
  if (first === name) return name
  const isWhole = name[first.length] === ' '
  const line = isWhole ? first : first.slice(0, first.lastIndexOf(' ') + 1) || first
  const rest = name.slice(line.length).trim()
  return `${line.trim()}\n${lineOf(rest, 48) === rest ? rest : `${lineOf(rest, 36).trim()}...`}`
}

function lineOf(text: string, width: number): string {
  const signs = [...text]
  while (widthOf(signs.join('')) > width) signs.pop()
  return signs.join('')
}
