/*
 * Narrows the firm's year down to what one board is about and holds the arithmetic that its
 * figures share. countedOn builds the spans, keeps the visits and studies of the board's members
 * and cuts both to the time that the spans cover. The learning figures then cut that result again,
 * span by span, and turn it into points, groups and percentages.
 */
import type { TimedTotal } from '@/api/boardFigures'
import type { Demo } from '../../index.ts'
import { spansOf, type DemoBoard, type Span } from './boards.ts'
import { firmYear, type Study, type Visit } from './firmYear.ts'

/** What a board counts: the members it is about, in the time that it covers. */
export type Counted = {
  board: DemoBoard
  spans: Span[]
  visits: Visit[]
  studies: Study[]
}

export function countedOn(board: DemoBoard, demo: Demo): Counted {
  const spans = spansOf(board)
  // Relies on at least one span, and on their running from the oldest to the latest.
  const whole = { from: spans[0]!.from, to: spans.at(-1)!.to }
  const { visits, studies } = firmYear(demo)
  const isCounted = ({ member }: Visit | Study): boolean => board.counts(member)
  return {
    board,
    spans,
    visits: within(visits.filter(isCounted), whole),
    studies: within(studies.filter(isCounted), whole),
  }
}

export function within<Thing extends { at: number }>(
  things: Thing[],
  { from, to }: Pick<Span, 'from' | 'to'>,
): Thing[] {
  // The end is excluded, so what happens exactly at midnight between two spans counts in the later
  // one alone.
  return things.filter(({ at }) => at >= from && at < to)
}

/** "24" for a day, "12" for a month. */
export const shortDate = ({ date }: Span): string => date.slice(-2)

/** A point of a chart for each stretch of time. */
export function pointsOf<Value>(
  spans: Span[],
  totalOf: (span: Span, index: number) => Value,
): TimedTotal<Value>[] {
  return spans.map((span, index) => ({ time: shortDate(span), total: totalOf(span, index) }))
}

/**
 * Compares member objects, not ids, so all things must take their members from the same company
 * list.
 */
export const peopleOf = (things: (Visit | Study)[]): number =>
  new Set(things.map(({ member }) => member)).size
export const secondsOf = (studies: Study[]): number => sumOf(studies.map(({ seconds }) => seconds))
export const sumOf = (numbers: number[]): number => numbers.reduce((sum, number) => sum + number, 0)
/**
 * One decimal at most: 1 of 3 gives 333 / 10, "33.3%". An empty whole gives "0%" instead of a
 * division by zero.
 */
export const percentOf = (part: number, whole: number): string =>
  `${whole ? Math.round((1000 * part) / whole) / 10 : 0}%`

/** What belongs together, the largest group first. */
export function grouped<Thing>(
  things: Thing[],
  keyOf: (thing: Thing) => string,
): [key: string, own: Thing[]][] {
  const groups = new Map<string, Thing[]>()
  for (const thing of things) {
    const key = keyOf(thing)
    const group = groups.get(key)
    if (group) group.push(thing)
    else groups.set(key, [thing])
  }
  // Groups of equal size stay in the order in which their keys first turned up.
  return [...groups].sort(([, one], [, other]) => other.length - one.length)
}
