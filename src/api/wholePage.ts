import type { Page } from '@/commons/lists/usePagedList'

/** A page of a list as the platform answers it: with nothing to list, it leaves parts out. */
type Answer<Row> = Partial<Page<Row>> | null | undefined

export function wholePage<Row>(answer: Answer<Row>): Page<Row>
export function wholePage<Sent, Row>(answer: Answer<Sent>, rowOf: (sent: Sent) => Row): Page<Row>
export function wholePage<Sent, Row>(
  answer: Answer<Sent>,
  rowOf = (sent: Sent): Row => sent as unknown as Row,
): Page<Row> {
  return { items: (answer?.items ?? []).map((sent) => rowOf(sent)), recordCount: answer?.recordCount ?? 0 }
}
