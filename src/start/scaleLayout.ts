import { watchSize } from '@/commons/look/watchSize'

/**
 * Sizes follow the phone's width: styles are written for a screen of 375 px and built into rem, and this sets
 * what one rem is.
 */
const widest = 640
const quietMilliseconds = 33

export function scaleLayout(): void {
  let timer: ReturnType<typeof setTimeout> | undefined
  window.addEventListener('resize', () => {
    clearTimeout(timer)
    timer = setTimeout(resize, quietMilliseconds)
  })
  window.addEventListener('load', resize)
  resize()
}

const counts = watchSize()

function resize(): void {
  const page = document.documentElement
  const width = page.clientWidth || window.innerWidth
  const height = page.clientHeight || window.innerHeight
  if (width && counts(width, height)) page.style.fontSize = `${rootFontSize(width, height)}px`
}

/** 0 while the page has no width yet. */
export function rootFontSize(width: number, height: number): number {
  if (!width) return 0
  if (width > height + 100) return 25
  return ((width > 375 ? 19.25 : 20) * Math.min(width, widest)) / 320
}
