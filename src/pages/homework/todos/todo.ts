import type { ListKind } from '@/commons/lists/listKind'
import type { Fact, FactStatus } from '@/components/list/factCard'

/** What the row of a list says, whatever waits there. */
export type TodoCard = {
  createTime: number
  title: string
  status?: FactStatus
  lines: Fact[]
  /** Stands below a line: what a tap does, or how it went. */
  end?: string
  /** A tap leads somewhere. */
  isOpen: boolean
}

/** One list of what waits for a member. */
export type TodoKind<Row extends { id: string }> = ListKind<Row, TodoCard>

/** Gives the kind back: its rows and its functions fit together. */
export function todoKind<Row extends { id: string }>(kind: TodoKind<Row>): TodoKind<Row> {
  return kind
}
