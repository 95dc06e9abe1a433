/** Without a label, the text stands alone. */
export type Fact = { label?: string; text: string }

export type FactStatus = { text: string; tone: 'red' | 'orange' | 'green' | 'grey' | 'theme' }

/**
 * How far somebody is with a thing: each state has one colour, on every screen. What was decided about it (passed,
 * refused ...) has its own.
 */
export const toneOfState = {
  waits: 'orange',
  notBegun: 'grey',
  underWay: 'green',
  finished: 'grey',
  overdue: 'red',
} as const satisfies Record<string, FactStatus['tone']>

/** The colours in which words stand out from a white ground. */
export const inkOf: Record<FactStatus['tone'], string> = {
  red: 'var(--red-ink)',
  orange: 'var(--orange-ink)',
  green: 'var(--green-ink)',
  grey: 'var(--ink-second)',
  theme: 'var(--theme)',
}
