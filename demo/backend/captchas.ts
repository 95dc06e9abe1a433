/*
 * Draws short random texts as SVG pictures and checks typed answers against them. One map links
 * the two: drawing stores a text under a key, replacing any earlier one, and matching removes it.
 */
import { randomInt } from 'node:crypto'

/**
 * Without I, L, O, 0 and 1, which are easily mistaken for one another.
 */
const letters = 'ABCDEFGHJKMNPQRSTUVWXYZ23456789'

export type Captchas = {
  /** Draws a new picture for a browser, which its next answer has to match. */
  draw: (key: string) => string
  /** Each picture counts once. */
  matches: (key: string, text: string) => boolean
  textOf: (key: string) => string | undefined
}

export function createCaptchas(): Captchas {
  const texts = new Map<string, string>()
  return {
    draw: (key) => {
      const text = Array.from({ length: 4 }, () => letters[randomInt(letters.length)]).join('')
      texts.set(key, text)
      return picture(text)
    },
    matches: (key, text) => {
      const expected = texts.get(key)
      // Removed before the comparison, so a wrong answer uses the picture up too.
      texts.delete(key)
      return !!expected && expected.toLowerCase() === text.trim().toLowerCase()
    },
    textOf: (key) => texts.get(key),
  }
}

function picture(text: string): string {
  const marks = [...text].map((letter, index) => {
    // `randomInt` excludes its upper bound: x is 16, 40, 64 or 88, y 24 to 32, the turn at most 25
    // degrees either way.
    const place = `translate(${16 + index * 24} ${28 + randomInt(-4, 5)}) rotate(${randomInt(-25, 26)})`
    return `<text transform="${place}">${letter}</text>`
  })
  const lines = Array.from(
    { length: 3 },
    () => `<path d="M0 ${randomInt(40)}Q60 ${randomInt(40)} 120 ${randomInt(40)}"/>`,
  )
  return `<svg xmlns="http://www.w3.org/2000/svg" width="120" height="40" viewBox="0 0 120 40">
<rect width="120" height="40" fill="#f5f7fa"/>
<g fill="none" stroke="#8f959e">${lines.join('')}</g>
<g font-family="monospace" font-size="24" font-weight="700" fill="#1f2329" text-anchor="middle">${marks.join('')}</g></svg>`
}
