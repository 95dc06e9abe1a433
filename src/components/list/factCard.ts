/** Without a label, the text stands alone. */
export type Fact = { label?: string; text: string }

export type FactStatus = { text: string; tone: 'red' | 'orange' | 'green' | 'grey' | 'theme' }
