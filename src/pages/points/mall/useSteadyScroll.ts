import { onBeforeUpdate, onUpdated } from 'vue'

/**
 * What a screen draws late above the things that the learner looks at must not push them away under the finger: the
 * scroll moves by its height instead. `parts` stand one below the other in `area`.
 */
export function useSteadyScroll(
  area: () => HTMLElement | null | undefined,
  parts: () => HTMLElement | null | undefined,
): void {
  let seen: { part: Element; top: number } | undefined

  const topOf = (part: Element): number => part.getBoundingClientRect().top

  onBeforeUpdate(() => {
    const edge = area()?.getBoundingClientRect().top ?? 0
    const part = [...(parts()?.children ?? [])].find((one) => one.getBoundingClientRect().bottom > edge)
    seen = part && { part, top: topOf(part) }
  })
  onUpdated(() => {
    const scrolled = area()
    if (scrolled && seen?.part.isConnected) scrolled.scrollTop += topOf(seen.part) - seen.top
    seen = undefined
  })
}
