import { watch, type Ref } from 'vue'
import { useJustMoved } from '../useJustMoved'

/**
 * True for a moment after rows have gone or come: others stand now where the learner may just be tapping. The class
 * `moved` keeps that tap from them. Of another `list`, all rows are new, and none has moved.
 */
export function useMovedRows(
  rows: () => readonly { id?: string }[],
  list?: () => unknown,
): Readonly<Ref<boolean>> {
  const { isMoved, move } = useJustMoved()
  watch([rows, () => list?.()], ([now, list], [before, earlier]) => {
    if (list === earlier && before.some(({ id }, at) => now[at] && now[at].id !== id)) move()
  })
  return isMoved
}
