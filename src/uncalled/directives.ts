import type { Directive, ObjectDirective } from 'vue'
import { prefersStillness } from '@/commons/look/stillness'

/**
 * What an element does by itself. A screen that uses one imports it by its name: `v-hour-min` is `vHourMin`.
 */

/** Shows minutes, the element's text, as "2h5min". */
export const vHourMin: Directive<HTMLElement> = (element) => {
  const minutes = Number(element.textContent)
  if (Number.isNaN(minutes)) return
  element.textContent = `${Math.floor(minutes / 60)}h${Math.floor(minutes % 60)}min`
}

/** Leaves the text of an element's HTML alone. */
export const vSimpleText: Directive<HTMLElement> = (element) => {
  const { childElementCount, textContent } = element
  if (childElementCount) element.textContent = textContent
}

const tryEvery = 300
const mostTries = 10
let scrolling: ReturnType<typeof setInterval> | undefined

const stopScrolling = (): void => clearInterval(scrolling)

/** Keeps a field in view while the phone's keyboard comes up. */
export const vScrollToView: ObjectDirective<HTMLElement> = {
  mounted(element) {
    element.addEventListener('focus', () => {
      stopScrolling()
      let tries = 0
      scrolling = setInterval(() => {
        element.scrollIntoView(false)
        tries += 1
        if (isInView(element) || tries === mostTries) stopScrolling()
      }, tryEvery)
    })
    element.addEventListener('blur', stopScrolling)
  },
  beforeUnmount: stopScrolling,
}

function isInView(element: HTMLElement): boolean {
  const { width, height, bottom, right } = element.getBoundingClientRect()
  return width > 0 && height > 0 && bottom <= innerHeight && right <= innerWidth
}

/** Counts up to the element's number, or else to the value given. */
export const vIncrementByAnimate: ObjectDirective<HTMLElement, number | undefined> = {
  mounted(element, { value }) {
    const target = Number(element.textContent) || Number(value) || 0
    if (target <= 0 || target > 220_000 || prefersStillness()) {
      element.textContent = String(target)
      return
    }
    const { step, milliseconds } = paceTo(target)
    let count = 1
    const show = (): void => {
      element.textContent = String(Math.min(count, target))
    }
    show()
    const counting = setInterval(() => {
      count += step
      show()
      if (count >= target || !element.isConnected) clearInterval(counting)
    }, milliseconds)
  },
}

function paceTo(target: number): { step: number; milliseconds: number } {
  if (target <= 50) return { step: 1, milliseconds: 100 }
  const steps = [
    { above: 5000, step: 100 },
    { above: 1000, step: 30 },
    { above: 500, step: 10 },
    { above: 100, step: 5 },
  ]
  return { step: steps.find(({ above }) => target > above)?.step ?? 3, milliseconds: 20 }
}

/** Grows an element to its width, in percent. */
export const vWidthByAnimate: ObjectDirective<HTMLElement, number> = {
  mounted: (element, { value }) => glide(element, 'width', value),
}

/** Moves an element to its place from the left, in percent. */
export const vLeftByAnimate: ObjectDirective<HTMLElement, number> = {
  mounted: (element, { value }) => {
    if (value) glide(element, 'left', value)
  },
}

function glide(element: HTMLElement, side: 'width' | 'left', percent: number): void {
  element.style[side] = `${percent}%`
  if (!prefersStillness()) {
    element.animate([{ [side]: '0%' }, { [side]: `${percent}%` }], { duration: 250, easing: 'ease-out' })
  }
}
