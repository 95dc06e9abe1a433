import type { Page } from '@/commons/lists/usePagedList'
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
export type TodoKind<Row extends { id: string }> = {
  fetch: (page: number, pageSize: number) => Promise<Page<Row>>
  /** Where the backend's order isn't the one to read in. */
  sort?(one: Row, other: Row): number
  cardOf(row: Row): TodoCard
  /** True: the row has been settled elsewhere, and the list is an old one. */
  open(row: Row, index: number): Promise<boolean | void>
}

/** Gives the kind back: its rows and its functions fit together. */
export function todoKind<Row extends { id: string }>(kind: TodoKind<Row>): TodoKind<Row> {
  return kind
}
