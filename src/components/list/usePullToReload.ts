import { onMounted, onUnmounted, ref, type Ref } from 'vue'
import { fingerPlace, hasHardlyMoved, type FingerPlace } from '@/commons/finger'
import { hasJustMarked } from '@/commons/marking'

/** How far a pull has come: "ready" reloads as soon as the finger lets go. */
export type PullStage = 'resting' | 'pulling' | 'ready' | 'reloading' | 'telling'

type Pull = {
  stage: Ref<PullStage>
  /** For every touch that begins. */
  touch: (event: TouchEvent) => void
  /** For every scroll event: only a list at its top can be pulled. */
  follow: () => void
}

/**
 * Lets a finger pull the `content` of a scrolling `area` down. It gives way ever less, and reloads when it is let go
 * `rest` pixels down or more, where it stays until `reload` has ended and its result has been told.
 */
export function usePullToReload(
  area: Readonly<Ref<HTMLElement | null>>,
  content: Readonly<Ref<HTMLElement | null>>,
  rest: () => number,
  reload: () => Promise<{ tellMilliseconds: number }>,
): Pull {
  const stage = ref<PullStage>('resting')
  let start: FingerPlace | undefined
  /** The list has come to its top under this finger: the way there was no pull, only what follows. */
  let hasReachedTop = false
  let timer: ReturnType<typeof setTimeout> | undefined
  let listensTo: HTMLElement | null = null

  function moveTo(pixels: number, isLetGo: boolean): void {
    if (!content.value) return
    content.value.style.transition = isLetGo ? 'transform var(--motion)' : ''
    content.value.style.transform = pixels ? `translateY(${pixels}px)` : ''
  }

  function touch({ touches, target }: TouchEvent): void {
    // A second finger ends the pull of the first.
    if (stage.value === 'pulling' || stage.value === 'ready') settle()
    start = stage.value === 'resting' && touches.length === 1 ? fingerPlace(touches[0]) : undefined
    hasReachedTop = false
    // A line that gives way to the rows under the finger is the only one to hear of its end.
    for (const end of ['touchend', 'touchcancel'])
      target?.addEventListener(end, letGo, { once: true, passive: true })
  }

  function move(event: TouchEvent): void {
    const finger = fingerPlace(event.touches[0])
    if (!start || !finger) return
    if (hasReachedTop) {
      hasReachedTop = false
      start = finger
    }
    // A long press moves a little, too, before it marks a word.
    if (hasJustMarked()) {
      start = undefined
      settle()
      return
    }
    const across = finger.x - start.x
    const down = finger.y - start.y
    if (stage.value === 'resting') {
      if (hasHardlyMoved(across, down)) return
      // A finger that begins by going up or sideways scrolls the list or swipes something in it.
      if (down <= Math.abs(across)) {
        start = undefined
        return
      }
    }
    if (event.cancelable) event.preventDefault()
    const shown = yieldTo(Math.max(0, down), rest())
    stage.value = shown > rest() ? 'ready' : 'pulling'
    moveTo(shown, false)
  }

  async function letGo(): Promise<void> {
    if (!start) return
    start = undefined
    if (stage.value !== 'ready') {
      settle()
      return
    }
    stage.value = 'reloading'
    moveTo(rest(), true)
    const { tellMilliseconds } = await reload()
    stage.value = 'telling'
    timer = setTimeout(settle, tellMilliseconds)
  }

  function settle(): void {
    stage.value = 'resting'
    moveTo(0, true)
  }

  /**
   * A listener that may stop the scrolling makes the phone ask it before every scroll. So it is there only while the
   * list stands at its top.
   */
  function follow(): void {
    const wanted = area.value && area.value.scrollTop <= 0 ? area.value : null
    if (wanted === listensTo) return
    listensTo?.removeEventListener('touchmove', move)
    wanted?.addEventListener('touchmove', move, { passive: false })
    listensTo = wanted
    hasReachedTop = !!wanted
  }

  onMounted(follow)
  onUnmounted(() => clearTimeout(timer))

  return { stage, touch, follow }
}

/** Half the finger's way at first, less and less later, and never more than twice the resting place. */
function yieldTo(down: number, rest: number): number {
  return 2 * rest * (1 - Math.exp(-down / (4 * rest)))
}
