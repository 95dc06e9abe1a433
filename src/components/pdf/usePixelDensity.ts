import { onBeforeUnmount, ref, type Ref } from 'vue'

const restMilliseconds = 300
/** Beyond this, small print is large enough, and canvases would fill the phone's memory. */
const sharpestZoom = 3

/** Screen pixels for each pixel of the layout. It follows a zoom with two fingers once the fingers rest. */
export function usePixelDensity(): Ref<number> {
  const read = (): number =>
    (window.devicePixelRatio || 1) * Math.min(window.visualViewport?.scale ?? 1, sharpestZoom)
  const density = ref(read())
  let rest: ReturnType<typeof setTimeout> | undefined

  function follow(): void {
    clearTimeout(rest)
    rest = setTimeout(() => (density.value = read()), restMilliseconds)
  }
  window.visualViewport?.addEventListener('resize', follow)
  onBeforeUnmount(() => {
    clearTimeout(rest)
    window.visualViewport?.removeEventListener('resize', follow)
  })
  return density
}
