import { onBeforeUnmount, watch, type Ref } from 'vue'
import { claimMove } from '@/commons/finger'
import { isChromium } from '@/commons/env'
import { hasJustMarked } from '@/commons/marking'

/** Less is a tap of a thumb that slipped. */
const shortestSwipe = 30
/** What has a use of its own for a finger that moves: fields, films, photos that can be moved. */
const ownTouches = 'input, textarea, video, media-controller, .answer-photos'

/** Hears a finger that is drawn over the element to the left or to the right. */
export function useSwipe(area: Ref<HTMLElement | null>, swiped: (direction: 'left' | 'right') => void): void {
  let start: { x: number; y: number; top: number } | undefined

  function begin({ touches, target }: TouchEvent): void {
    const [touch] = touches
    const isFree = touches.length === 1 && !hasOwnUse(target as Element, area.value!)
    start = touch && isFree ? { x: touch.pageX, y: touch.pageY, top: area.value?.scrollTop ?? 0 } : undefined
  }

  function move(event: TouchEvent): void {
    const [touch] = event.touches
    if (start && touch && Math.abs(touch.pageX - start.x) > Math.abs(touch.pageY - start.y)) claimMove(event)
  }

  function end({ changedTouches: [touch] }: TouchEvent): void {
    if (!start || !touch || area.value?.scrollTop !== start.top || hasJustMarked()) return
    const direction = swipeDirection(touch.pageX - start.x, touch.pageY - start.y)
    start = undefined
    if (direction) swiped(direction)
  }

  const listeners = {
    touchstart: begin,
    touchend: end,
    touchcancel: () => (start = undefined),
    // A phone that hears of moves has to ask before it scrolls: the others needn't.
    ...(isChromium && { touchmove: move }),
  }
  let stop = (): void => undefined
  watch(area, (element) => {
    stop()
    if (!element) return
    for (const [name, hear] of Object.entries(listeners))
      element.addEventListener(name, hear as EventListener, { passive: name !== 'touchmove' })
    stop = () => {
      for (const [name, hear] of Object.entries(listeners))
        element.removeEventListener(name, hear as EventListener)
    }
  })
  onBeforeUnmount(() => stop())
}

/** Up to 45 degrees beside the line it still is a swipe to that side. */
export function swipeDirection(right: number, down: number): 'left' | 'right' | undefined {
  if (Math.abs(right) < shortestSwipe || Math.abs(down) > Math.abs(right)) return undefined
  return right < 0 ? 'left' : 'right'
}

function hasOwnUse(target: Element, area: Element): boolean {
  if (target.closest(ownTouches)) return true
  for (let each: Element | null = target; each && each !== area; each = each.parentElement) {
    if (each.scrollWidth > each.clientWidth + 1 && /auto|scroll/.test(getComputedStyle(each).overflowX))
      return true
  }
  return false
}
