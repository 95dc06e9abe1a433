import { watch, type Ref } from 'vue'
import { useJustMoved } from '../useJustMoved'

/** True for a moment after rows have gone or come: others stand now where the learner may just be tapping. */
export function useMovedRows(
  list: () => unknown,
  rows: () => readonly { id?: string }[],
): Readonly<Ref<boolean>> {
  const { isMoved, move } = useJustMoved()
  watch([list, rows], ([list, now], [earlier, before]) => {
    if (list === earlier && before.some(({ id }, at) => now[at] && now[at].id !== id)) move()
  })
  return isMoved
}
