import { longestGoodbye } from '../time/longestGoodbye'
import { roughly } from '../time/wait'
import { readJson, writeJson } from '.'

/** Something was sent, and nobody knows whether it has arrived. The phone remembers that, also over a restart. */
export type Doubt = {
  /** How things stood before, where that tells whether it has arrived. */
  before?: unknown
  /** What it said, where its place doesn't tell. */
  content?: string
  since: number
  /** Until then, the platform may still take it up. */
  until?: number
}

/**
 * So long after it was sent, a slow platform may still take something up. For half of that time, the phone waits for an
 * answer. The time counts from the start, for a page that is loaded anew never hears of the time-out.
 */
export const longestWay = 60_000

/** A night may lie between two tries. Whoever says the same every morning means it anew. */
const longestDoubt = 20 * 60 * 60 * 1000

const storageKey = 'sent_once'

export function doubtAbout(name: string): Doubt | undefined {
  return readDoubts()[name]
}

/** Milliseconds for which it may still arrive. */
export function wayLeft({ until = 0 }: Partial<Doubt> = {}): number {
  const left = until - Date.now()
  // More is left only where the phone's clock was put back: then nobody can tell.
  return left > longestWay ? 0 : Math.max(0, left)
}

/** The longest `wayLeft` of all whose name begins so, but for `except`. */
export function longestWayLeft(beginning: string, except: string): number {
  const others = Object.entries(readDoubts()).filter(
    ([name]) => name.startsWith(beginning) && name !== except,
  )
  return Math.max(0, ...others.map(([, doubt]) => wayLeft(doubt)))
}

/**
 * Milliseconds until the platform is asked once more whether it has arrived: soon at first, for somebody waits, then ever
 * later, for the answer was mostly lost in a rush. The last look comes when no way is `left`. After a broken connection
 * that is soon, but the phone knows so only after `longestGoodbye`.
 */
export function untilNextLook(looks: number, left: number): number {
  const pause = roughly(Math.min(2000 * 2 ** looks, 8000))
  return Math.min(left, Math.max(pause, longestGoodbye))
}

export function noteDoubt(name: string, doubt: Doubt): void {
  write({ ...readDoubts(), [name]: doubt })
}

/**
 * Ends a doubt, for it is known what has become of the attempt, or leaves `rest` of it. What another tab has sent since
 * isn't touched.
 */
export function settleDoubt(name: string, { since }: Doubt, rest?: Doubt): void {
  const { [name]: doubt, ...others } = readDoubts()
  if (doubt?.since === since) write(rest ? { ...others, [name]: rest } : others)
}

function readDoubts(): Record<string, Doubt> {
  const doubts = Object.entries(readJson<Record<string, Doubt>>(storageKey) ?? {})
  return Object.fromEntries(doubts.filter(([, { since }]) => Date.now() - since < longestDoubt))
}

function write(doubts: Record<string, Doubt>): void {
  writeJson(storageKey, doubts)
}
