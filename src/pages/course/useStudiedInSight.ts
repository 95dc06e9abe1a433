import { nextTick, onActivated, onScopeDispose, watch, type Ref } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'
import { turnedWindow, useTurnedPhone } from '@/commons/look/useTurnedPhone'

/**
 * The section that is studied stays in sight, between what plays and the bar to write in. Who has scrolled elsewhere
 * stays there. A turned phone shows what plays.
 */
export function useStudiedInSight(
  catalogue: Readonly<Ref<HTMLElement | null>>,
  running: Readonly<Ref<unknown>>,
): {
  show: () => void
  /** While this runs, another section may take the place of the one in sight. */
  goAlong: <Answer>(change: () => Promise<Answer>) => Promise<Answer>
} {
  const findRow = (): Element | null | undefined => catalogue.value?.querySelector('[aria-current="true"]')
  const isTurned = useTurnedPhone()
  /** Held sideways, a phone has room for the player only, also one with a player of its own. */
  const hasRoom = (): boolean => !running.value || !matchMedia(turnedWindow).matches
  let waitsForRoom = false

  function show(): void {
    waitsForRoom = !hasRoom()
    if (!waitsForRoom) findRow()?.scrollIntoView({ block: 'nearest' })
  }

  /** How far the upright page was scrolled, before it showed what plays. */
  let uprightPlace = 0
  function followTurn([turned, playing]: unknown[], [, played]: unknown[]): void {
    const page = catalogue.value?.closest('main')
    if (!page) return
    if (turned && playing) {
      uprightPlace ||= page.scrollTop
      page.scrollTop = 0
      waitsForRoom ||= playing !== played
    } else if (!turned) {
      page.scrollTop ||= uprightPlace
      uprightPlace = 0
    }
  }
  watch([isTurned, running], followTurn, { flush: 'post' })

  // A film that fills the screen ends before the phone has turned back.
  async function turn(): Promise<void> {
    await nextTick()
    if (waitsForRoom) show()
  }
  window.addEventListener('resize', turn)
  onScopeDispose(() => window.removeEventListener('resize', turn))

  /** Where it stands on the screen; undefined out of sight. */
  function findTop(): number | undefined {
    const row = findRow()
    if (!row) return undefined
    const { top, bottom } = row.getBoundingClientRect()
    // What stays above the catalogue covers as much as its rows keep clear of when they are scrolled to.
    const covered =
      row.closest('main')!.getBoundingClientRect().top + parseFloat(getComputedStyle(row).scrollMarginTop)
    return bottom > covered && top < window.innerHeight ? top : undefined
  }

  async function goAlong<Answer>(change: () => Promise<Answer>): Promise<Answer> {
    const before = findRow()
    const isFollowed = !hasRoom() || findTop() !== undefined
    const answer = await change()
    await nextTick()
    if (isFollowed && findRow() !== before) show()
    return answer
  }

  /* Whoever comes back finds only the chapter open that they study: what they left has moved up. */
  let leftAt: number | undefined
  onBeforeRouteLeave(() => {
    leftAt = findTop()
  })
  onActivated(async () => {
    await nextTick()
    const row = findRow()
    if (row && leftAt !== undefined)
      row.closest('main')!.scrollTop += row.getBoundingClientRect().top - leftAt
  })

  return { show, goAlong }
}
