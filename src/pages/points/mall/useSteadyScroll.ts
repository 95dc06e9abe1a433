import { watch } from 'vue'

type Place = () => HTMLElement | null | undefined

/**
 * A part that a screen draws late, above what the learner looks at, must not push that away from under the finger: the
 * scroll moves by the height of the new part. The parts stand one below the other in `content`, which scrolls in
 * `area`.
 */
export function useSteadyScroll(area: Place, content: Place, shown: () => unknown): void {
  let seen: { part: Element; top: number } | undefined
  const topOf = (part: Element): number => part.getBoundingClientRect().top

  watch(shown, () => {
    seen = undefined
    const scrolled = area()
    // Who hasn't scrolled yet wants to see what the screen begins with.
    if (!scrolled?.scrollTop) return
    const edge = scrolled.getBoundingClientRect().top
    const parts = [...(content()?.children ?? [])]
    const part = parts.find((one) => one.getBoundingClientRect().bottom > edge)
    seen = part && { part, top: topOf(part) }
  })
  watch(
    shown,
    () => {
      const scrolled = area()
      const moved = seen?.part.isConnected ? topOf(seen.part) - seen.top : 0
      // Any step, even one of 0, would stop a list that is gliding.
      if (scrolled && moved) scrolled.scrollTop += moved
    },
    { flush: 'post' },
  )
}
