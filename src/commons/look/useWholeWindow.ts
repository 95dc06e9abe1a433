import { onActivated, onBeforeUnmount, onDeactivated, onMounted } from 'vue'

const screens = new Set<symbol>()

/** A document or a web page is read over the whole window; other screens stand in a column. */
export function useWholeWindow(): void {
  const screen = Symbol()
  const fit = (): void => {
    document.documentElement.classList.toggle('whole-window', screens.size > 0)
  }
  const take = (): void => {
    screens.add(screen)
    fit()
  }
  const leave = (): void => {
    screens.delete(screen)
    fit()
  }
  onMounted(take)
  onActivated(take)
  onDeactivated(leave)
  onBeforeUnmount(leave)
}
