import { onScopeDispose, shallowRef, type ShallowRef } from 'vue'

/**
 * The height that a screen has while the keyboard is up, as a CSS value; empty: all of it. iPhones lay the keyboard over
 * the page and push the page up, so that a picture on top would be gone.
 */
export function useVisibleHeight(): Readonly<ShallowRef<string>> {
  const height = shallowRef('')
  const view = window.visualViewport
  if (!view) return height

  function fit(): void {
    // Two fingers make it smaller, too.
    const isCovered = view!.scale < 1.01 && document.documentElement.clientHeight - view!.height > 100
    height.value = isCovered ? `${view!.height}px` : ''
    if (isCovered) window.scrollTo(0, 0)
  }
  view.addEventListener('resize', fit)
  view.addEventListener('scroll', fit)
  onScopeDispose(() => {
    view.removeEventListener('resize', fit)
    view.removeEventListener('scroll', fit)
  })
  return height
}
