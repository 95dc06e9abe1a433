import { inject, onActivated, onBeforeUnmount, onMounted, watch, type Ref } from 'vue'
import { hasComeBack, presentPath } from '../navigation/history'
import { ownId } from '../root'
import { leftBehind } from './leftBehind'
import { keepsChoice } from './useKeptChoice'

/** How far somebody has scrolled, and which row stood how far below the element's top. */
type Place = { top: number; row?: string; rowTop?: number }

const left = leftBehind<Place>('app.scroll.left')

/**
 * Keeps the place in a scrolling element: when its screen leaves and returns, when the learner goes back to a
 * screen, and between the `part`s that one element shows in turn. Of what the learner chooses there, the rows of a
 * filter, `forget` begins a new place, and `begin` also leads to its top. Without `useKeptChoice`, a screen that is built
 * anew doesn't show them: it keeps no place of them.
 */
export function useScrollPlace(
  element: Readonly<Ref<HTMLElement | null>>,
  part: () => string,
): { begin: () => void; forget: () => void } {
  const places = new Map<string, number>()
  const chosen = new Set<string>()
  const isChoiceKept = inject(keepsChoice, false)
  let cameBack = false
  let screen = ''
  let wanted: Place | undefined
  /** How far `find` has scrolled. */
  let led = 0
  let rest: ReturnType<typeof setTimeout> | undefined
  const key = (): string => `${ownId()} ${screen} ${part()}`

  function lead(place: Place | undefined): void {
    wanted = place
    // The phone's own corrections would look like a learner who scrolls.
    if (element.value) element.value.style.overflowAnchor = place ? 'none' : ''
  }
  const letGo = (): void => lead(undefined)

  /**
   * As far as the content reaches: on a screen that is built anew, it comes bit by bit. A row is kept in its place until
   * the learner scrolls, for those above it may still get their heights, or others may have come.
   */
  function find(): void {
    const area = element.value
    if (!area || !wanted) return
    const { top, row, rowTop = 0 } = wanted
    const found = row && area.querySelector(`[data-row="${CSS.escape(row)}"]`)
    if (found) area.scrollTop += distance(area, found) - rowTop
    else area.scrollTop = top
    led = area.scrollTop
    if (!row && led >= top - 1) letGo()
  }

  function forget(): void {
    letGo()
    if (!isChoiceKept) chosen.add(key())
    left.delete(key())
  }

  function goToTop(): void {
    letGo()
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
    const top = places.get(key())
    const place = top === undefined && cameBack ? left.get(key()) : { top: top ?? 0 }
    lead(place?.top ? place : undefined)
    if (wanted) find()
    else element.value.scrollTop = 0
  }

  function remember(): void {
    // A screen that is put aside loses its place, and says so with a last scroll event.
    const area = element.value
    if (!area?.isConnected) return
    places.set(key(), area.scrollTop)
    // Whoever scrolls by keys, by a screen reader or with a tap on the phone's clock is heard of only here.
    const isAtEnd = area.scrollTop + area.clientHeight >= area.scrollHeight - 1
    if (wanted && (isAtEnd || Math.abs(area.scrollTop - led) <= 1)) return
    letGo()
    const own = key()
    left.delete(own)
    if (!chosen.has(own)) left.set(own, { top: area.scrollTop })
    // To look for the row with every frame of a scroll would hold up cheap phones.
    clearTimeout(rest)
    rest = setTimeout(() => left.has(own) && area.isConnected && left.set(own, placeIn(area)), 100)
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
    area.dataset.keepsPlace = ''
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

const distance = (area: Element, row: Element): number =>
  row.getBoundingClientRect().top - area.getBoundingClientRect().top

/** The row in the middle is the one that is read; nothing that is pinned lies over it. */
function placeIn(area: HTMLElement): Place {
  const top = area.scrollTop
  const { left, width, top: areaTop, height } = area.getBoundingClientRect()
  const row = document
    .elementFromPoint(left + width / 4, areaTop + height / 2)
    ?.closest<HTMLElement>('[data-row]')
  // One that scrolls by itself inside this area has no lasting place in it.
  return row?.closest('[data-keeps-place]') === area
    ? { top, row: row.dataset.row, rowTop: distance(area, row) }
    : { top }
}
