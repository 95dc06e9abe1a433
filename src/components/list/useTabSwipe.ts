import type { Ref } from 'vue'
import { fingerPlace, type FingerPlace } from '@/commons/finger'
import { hasJustMarked } from '@/commons/marking'

/** A shorter drag is a tap or a wish to scroll. */
const shortestSwipe = 80

/** For the content below a row of tabs: a drag to the side shows the neighbour. */
export function useTabSwipe(
  tab: Ref<number>,
  count: number,
): { begin: (event: TouchEvent) => void; end: (event: TouchEvent) => void } {
  let start: FingerPlace | undefined

  return {
    begin: ({ touches, target }) => {
      // A wide table scrolls under the finger.
      const isFree = touches.length === 1 && !(target as Element).closest('table')
      start = isFree ? fingerPlace(touches[0]) : undefined
    },
    end: ({ changedTouches }) => {
      const end = fingerPlace(changedTouches[0])
      if (!start || !end || hasJustMarked()) return
      const across = end.x - start.x
      const along = Math.abs(end.y - start.y)
      if (Math.abs(across) < Math.max(shortestSwipe, 2 * along)) return
      tab.value = Math.min(count - 1, Math.max(0, tab.value - Math.sign(across)))
    },
  }
}
