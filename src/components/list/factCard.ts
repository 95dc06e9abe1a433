/** Without a label, the text stands alone. */
export type Fact = { label?: string; text: string }

export type FactStatus = { text: string; tone: 'red' | 'orange' | 'green' | 'grey' | 'theme' }

/** The colours in which words stand out from a white ground. */
export const inkOf: Record<FactStatus['tone'], string> = {
  red: 'var(--red-ink)',
  orange: 'var(--orange-ink)',
  green: 'var(--green-ink)',
  grey: 'var(--ink-second)',
  theme: 'var(--theme)',
}
