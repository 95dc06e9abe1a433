import type { InputHTMLAttributes } from 'vue'

/** What fields of a certain kind hand on to the `SignInField` that they are made of. */
export type FieldAttributes = InputHTMLAttributes & { label?: string; isWrong?: boolean; digits?: number }
