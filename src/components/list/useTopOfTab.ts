import { nextTick, watch, type Ref } from 'vue'

/**
 * For the content below a row of tabs that stays in sight: each tab begins at its top, unless `goOn` leads on from there.
 * The returned function shows the top once more.
 */
export function useTopOfTab(
  tab: Ref<unknown>,
  content: Ref<HTMLElement | null>,
  goOn?: () => void,
): () => Promise<void> {
  async function showTop(): Promise<void> {
    await nextTick()
    const bar = content.value?.previousElementSibling
    if (!content.value || !bar) return
    const isScrolled = content.value.getBoundingClientRect().top < bar.getBoundingClientRect().bottom - 1
    if (isScrolled) content.value.scrollIntoView({ block: 'start' })
  }
  watch(tab, () => showTop().then(goOn))
  return showTop
}
