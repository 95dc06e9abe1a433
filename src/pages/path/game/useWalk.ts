import { nextTick, onBeforeUnmount, onDeactivated, onMounted, watch, type Ref } from 'vue'
import { prefersStillness } from '@/commons/look/stillness'

const restMilliseconds = 500
const walkMilliseconds = 1500
/** How far above the bottom of the screen the current level comes to stand. */
const levelAboveBottom = 550

const stepMilliseconds = 900

/**
 * Who enters the map sees the start of the way first, and then walks up to the current level; to the flag when all are
 * passed. A touch ends the walk: the learner looks around.
 */
export function useWalk(area: Readonly<Ref<HTMLElement | null>>): void {
  let timer: ReturnType<typeof setTimeout> | undefined
  let frame = 0

  function stop(): void {
    clearTimeout(timer)
    cancelAnimationFrame(frame)
  }

  function goal(map: HTMLElement): number {
    const level = map.querySelector('[aria-current]')
    if (!level) return 0
    const above = level.getBoundingClientRect().top - map.getBoundingClientRect().top
    const top = map.scrollTop + above - (window.innerHeight - levelAboveBottom)
    return Math.max(0, Math.min(top, map.scrollHeight - map.clientHeight))
  }

  function walk(map: HTMLElement): void {
    const from = map.scrollTop
    const to = goal(map)
    const start = performance.now()
    const step = (now: number): void => {
      const part = Math.min(1, (now - start) / walkMilliseconds)
      map.scrollTop = from + (to - from) * easeInOut(part)
      if (part < 1) frame = requestAnimationFrame(step)
    }
    frame = requestAnimationFrame(step)
  }

  onMounted(() => {
    const map = area.value!
    // The learner has come back to where they were.
    if (map.scrollTop) return
    map.scrollTop = map.scrollHeight
    if (prefersStillness()) {
      map.scrollTop = goal(map)
      return
    }
    timer = setTimeout(() => walk(map), restMilliseconds)
    for (const event of ['touchstart', 'wheel', 'keydown'])
      map.addEventListener(event, stop, { passive: true, once: true })
  })
  onDeactivated(stop)
  onBeforeUnmount(stop)
}

/** Whoever comes back from a level sees their portrait go on to the next one. */
export function useStepOn(area: Readonly<Ref<HTMLElement | null>>, passedCount: () => number): void {
  const findPortrait = (): HTMLElement | null | undefined => area.value?.querySelector('.me')

  watch(passedCount, async () => {
    const before = findPortrait()?.getBoundingClientRect()
    await nextTick()
    const portrait = findPortrait()
    if (!before || !portrait || prefersStillness()) return
    const now = portrait.getBoundingClientRect()
    const start = `translate(${before.left - now.left}px, ${before.top - now.top}px)`
    portrait.animate([{ transform: start }, { transform: 'none' }], {
      duration: stepMilliseconds,
      easing: 'ease-in-out',
    })
  })
}

const easeInOut = (part: number): number => (part < 0.5 ? 2 * part * part : 1 - 2 * (1 - part) * (1 - part))
