import { JustChanged } from '@/commons/lists/justChanged'
import type { Person } from './RollCall.vue'

/** The states that were just set in a roll call, by its occasion and the person. */
export const corrections = new JustChanged<Person>()
