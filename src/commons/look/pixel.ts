/** Styles are written for a screen of 375 px, where one rem is this many px. */
const rootSize = 23.4375

/** What a px of such a screen is on this one, whatever size of text the phone is set to. */
export function pixel(): number {
  const page = document.documentElement
  return parseFloat(page.style.fontSize || getComputedStyle(page).fontSize) / rootSize
}

/** For styles that are worked out: they follow the screen's width as all others do. */
export function inRem(pixels: number): string {
  return `${pixels / rootSize}rem`
}
