import { nextTick, onActivated, onScopeDispose, type Ref } from 'vue'
import { onBeforeRouteLeave } from 'vue-router'

/**
 * The section that is studied stays in sight, between what plays and the bar to write in. Who has scrolled elsewhere
 * stays there.
 */
export function useStudiedInSight(
  catalogue: Readonly<Ref<HTMLElement | null>>,
  isPlaying: () => boolean,
): {
  show: () => void
  /** While this runs, another section may take the place of the one in sight. */
  goAlong: <Answer>(change: () => Promise<Answer>) => Promise<Answer>
} {
  const findRow = (): Element | null | undefined => catalogue.value?.querySelector('[aria-current="true"]')
  /** Held sideways, a phone has room for the player only. */
  const hasRoom = (): boolean => !isPlaying() || !matchMedia('(max-height: 480px)').matches
  let waitsForRoom = false

  function show(): void {
    waitsForRoom = !hasRoom()
    if (!waitsForRoom) findRow()?.scrollIntoView({ block: 'nearest' })
  }
  // A film that fills the screen ends before the phone has turned back.
  const turn = (): void => void (waitsForRoom && show())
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
