import { onActivated, onBeforeUnmount, onDeactivated, onMounted, watch } from 'vue'

const screens = new Set<symbol>()

/** A document or a web page is read over the whole window, while it `isWide`; other screens stand in a column. */
export function useWholeWindow(isWide = (): boolean => true): void {
  const screen = Symbol()
  let isShown = false
  const fit = (): void => {
    if (isShown && isWide()) screens.add(screen)
    else screens.delete(screen)
    document.documentElement.classList.toggle('whole-window', screens.size > 0)
  }
  const show = (): void => {
    isShown = true
    fit()
  }
  const leave = (): void => {
    isShown = false
    fit()
  }
  onMounted(show)
  onActivated(show)
  onDeactivated(leave)
  onBeforeUnmount(leave)
  watch(isWide, fit)
}
