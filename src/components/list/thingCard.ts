import type { KnowledgeType } from '@/api/knowledge'
import { listKind, type ListKind, type TypedKind } from '@/commons/lists/listKind'
import type { CoverType } from '@/commons/look/covers'
import type { Fact, FactStatus } from './factCard'

/** What a row tells of something that can be opened, whatever it is. */
export type ThingCard = {
  name: string
  /** Without a picture of its own, the drawing of its kind. `shape`: height by width, where it isn't the usual one. */
  cover?: { type: CoverType; src?: string | null; shape?: number }
  /** In place of a cover. */
  file?: KnowledgeType
  /** Stands on the cover. */
  mark?: string
  /** Each on a line of its own; what isn't known leaves none. */
  lines?: Fact[]
  /** How far the learner is with it. */
  state?: FactStatus
  /** In percent. */
  progress?: number
}

/** A kind of thing whose rows `ListScreen` draws by itself. */
export function thingKind<Row extends { id: string }, Choices = object>(
  kind: TypedKind<Row, ThingCard, Choices>,
): ListKind<Row, ThingCard> {
  return listKind(kind)
}
