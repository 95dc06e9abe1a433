import type { Area } from '../../index.ts'

/** What judges and participants find in their own place. */
export const juryArea: Area = () => undefined
