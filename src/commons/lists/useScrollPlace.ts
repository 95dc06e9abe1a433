import { onActivated, onBeforeUnmount, onMounted, watch, type Ref } from 'vue'
import { hasComeBack, presentPath } from '../navigation/history'
import { ownId } from '../root'
import { readJson, writeJson } from '../storage'

/**
 * Where the learner was in what they left, for screens that are built anew when they come back. Of a page that the phone
 * drops in the background, nothing more is heard.
 */
const leftKey = 'app.scroll.places'
const left = new Map(readJson<[string, number][]>(leftKey, 'sessionStorage'))
const mostKept = 200
const keepLeft = (): void => void writeJson(leftKey, [...left].slice(-mostKept), 'sessionStorage')
window.addEventListener('pagehide', keepLeft)
document.addEventListener('visibilitychange', keepLeft)

/**
 * Keeps the place in a scrolling element: when its screen leaves and returns, when the learner goes back to a
 * screen, and between the `part`s that one element shows in turn. What the learner has chosen there, the rows of a
 * filter, a screen that is built anew doesn't show: `forget` keeps no place of it, `begin` also leads to its top.
 */
export function useScrollPlace(
  element: Readonly<Ref<HTMLElement | null>>,
  part: () => string,
): { begin: () => void; forget: () => void } {
  const places = new Map<string, number>()
  const chosen = new Set<string>()
  let cameBack = false
  let screen = ''
  let wanted = 0
  const key = (): string => `${ownId()} ${screen} ${part()}`

  /** As far as the content reaches: on a screen that is built anew, it comes bit by bit. */
  function find(): void {
    if (!element.value || !wanted) return
    element.value.scrollTop = wanted
    if (element.value.scrollTop >= wanted - 1) wanted = 0
  }

  function forget(): void {
    chosen.add(key())
    left.delete(key())
  }

  function goToTop(): void {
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
      if (!cameBack) return goToTop()
    }
    wanted = places.get(key()) ?? (cameBack ? left.get(key()) : undefined) ?? 0
    if (wanted) find()
    else element.value.scrollTop = 0
  }

  function remember(): void {
    // A screen that is put aside loses its place, and says so with a last scroll event.
    if (!element.value?.isConnected) return
    places.set(key(), element.value.scrollTop)
    // The newest comes last: only so many outlive the page.
    left.delete(key())
    if (!chosen.has(key())) left.set(key(), element.value.scrollTop)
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
    // What goes while its screen stays gives way to something else.
    if (screen === presentPath.value) for (const place of places.keys()) left.delete(place)
  })

  return {
    begin: () => {
      forget()
      goToTop()
    },
    forget,
  }
}
