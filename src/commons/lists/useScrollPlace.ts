import { onActivated, onBeforeUnmount, onMounted, watch, type Ref } from 'vue'
import { hasComeBack, presentPath } from '../navigation/history'
import { readJson, writeJson } from '../storage'

/**
 * Where the learner was in what they left, for screens that are built anew when they come back. Of a page that the phone
 * drops in the background, nothing more is heard.
 */
const leftKey = 'app.scroll.places'
const left = new Map(readJson<[string, number][]>(leftKey, 'sessionStorage'))
const keepLeft = (): void => void writeJson(leftKey, [...left], 'sessionStorage')
window.addEventListener('pagehide', keepLeft)
document.addEventListener('visibilitychange', keepLeft)

/**
 * Keeps the place in a scrolling element: when its screen leaves and returns, when the learner goes back to a
 * screen, and between the `part`s that one element shows in turn. Where something else is shown, `begin` leads to its
 * top.
 */
export function useScrollPlace(
  element: Readonly<Ref<HTMLElement | null>>,
  part: () => string,
): { begin: () => void } {
  const places = new Map<string, number>()
  let cameBack = false
  let screen = ''
  let wanted = 0
  const key = (): string => `${screen} ${part()}`

  /** As far as the content reaches: on a screen that is built anew, it comes bit by bit. */
  function find(): void {
    if (!element.value || !wanted) return
    element.value.scrollTop = wanted
    if (element.value.scrollTop >= wanted - 1) wanted = 0
  }

  function begin(): void {
    wanted = 0
    places.delete(key())
    left.delete(key())
    if (element.value) element.value.scrollTop = 0
  }

  function comeTo(): void {
    // A screen on its way out hears of the next one's address, too.
    if (!element.value?.isConnected) return
    if (screen !== presentPath.value) {
      screen = presentPath.value
      cameBack = hasComeBack()
      if (!cameBack) return begin()
    }
    wanted = places.get(key()) ?? (cameBack ? left.get(key()) : undefined) ?? 0
    if (wanted) find()
    else element.value.scrollTop = 0
  }

  function remember(): void {
    // A screen that is put aside loses its place, and says so with a last scroll event.
    if (!element.value?.isConnected) return
    places.set(key(), element.value.scrollTop)
    left.set(key(), element.value.scrollTop)
  }

  /** The learner scrolls by themselves. */
  function letGo(): void {
    wanted = 0
  }

  onMounted(comeTo)
  onActivated(comeTo)
  watch([presentPath, part], comeTo, { flush: 'post' })

  const growth = new ResizeObserver(find)
  const contents = new MutationObserver(watchGrowth)
  function watchGrowth(): void {
    for (const content of element.value?.children ?? []) growth.observe(content)
  }
  onMounted(() => {
    const area = element.value!
    area.addEventListener('scroll', remember, { passive: true })
    area.addEventListener('pointerdown', letGo, { passive: true })
    area.addEventListener('wheel', letGo, { passive: true })
    watchGrowth()
    contents.observe(area, { childList: true })
  })
  onBeforeUnmount(() => {
    contents.disconnect()
    growth.disconnect()
  })

  return { begin }
}
