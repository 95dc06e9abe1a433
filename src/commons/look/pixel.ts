/** Styles are written for a screen of 375 px, where one rem is this many px. */
const rootSize = 23.4375

/** What a px of such a screen is on this one. */
export function pixel(): number {
  return parseFloat(getComputedStyle(document.documentElement).fontSize) / rootSize
}

/** For styles that are worked out: they follow the screen's width as all others do. */
export function inRem(pixels: number): string {
  return `${pixels / rootSize}rem`
}
