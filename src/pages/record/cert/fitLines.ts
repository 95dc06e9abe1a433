const blocks = 'p, div, li, td, th, h1, h2, h3, h4, h5, blockquote, pre'

/** The lines and paragraphs of a text, without what only holds others. */
function linesOf(text: Element): HTMLElement[] {
  return [...text.querySelectorAll<HTMLElement>(blocks)].filter((block) => !block.querySelector(blocks))
}

const smallest = 0.4

/**
 * Keeps every word at its place on the picture. `usual` is the same text, with names as long as the template was made
 * for: a line that needs more room than there gets smaller until it fits.
 */
export function fitLines(text: Element, usual: Element): void {
  const rooms = linesOf(usual).map(({ scrollHeight }) => scrollHeight)
  for (const [index, line] of linesOf(text).entries()) {
    const room = rooms[index]
    if (!room) continue
    if (line.scrollHeight > room) shrink(line, room)
    line.style.minHeight = `${room}px`
  }
}

function shrink(line: HTMLElement, room: number): void {
  const words = document.createElement('span')
  words.append(...line.childNodes)
  line.append(words)
  words.style.cssText = 'display: block; max-width: none; transform-origin: 0 0'
  let scale = 1
  do {
    scale -= 0.04
    words.style.width = `${100 / scale}%`
  } while (words.offsetHeight * scale > room && scale > smallest)
  const height = words.offsetHeight * scale
  // It stands on its line, as before.
  words.style.transform = `translateY(${room - height}px) scale(${scale})`
  line.style.height = `${room}px`
}
