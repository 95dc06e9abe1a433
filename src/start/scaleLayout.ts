import { isWriting } from '@/commons/look/isWriting'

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

let [scaledWidth, scaledHeight] = [0, 0]

function resize(): void {
  const page = document.documentElement
  const width = page.clientWidth || window.innerWidth
  const height = page.clientHeight || window.innerHeight
  // A keyboard makes the page lower, not the phone.
  if (width === scaledWidth && height <= scaledHeight && isWriting()) return
  const size = rootFontSize(width, height)
  if (!size) return
  ;[scaledWidth, scaledHeight] = [width, height]
  page.style.fontSize = `${size}px`
}

/** 0 while the page has no width yet. */
export function rootFontSize(width: number, height: number): number {
  if (!width) return 0
  if (width > height + 100) return 25
  return ((width > 375 ? 19.25 : 20) * Math.min(width, widest)) / 320
}
