import { reactive } from 'vue'

/**
 * Rows whose marks, how far the learner is with each, come in an answer of their own. Until then, those that stood
 * `before` do: they would blink each time the list is read again.
 */
export function withKnownMarks<Row extends { id: string; finishStatus?: unknown }>(
  rows: readonly Row[],
  before: readonly Row[],
): Row[] {
  const marks = new Map(before.map(({ id, finishStatus }) => [id, finishStatus]))
  return rows.map((row) => reactive({ finishStatus: marks.get(row.id), ...row }) as Row)
}
