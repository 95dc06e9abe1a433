import { computed, shallowReactive, shallowRef } from 'vue'

const isUp = shallowRef(false)

/** The app-wide loading mask is up. */
export const isMasked = computed(() => isUp.value)

/** A forgotten mask must not lock the learner out. */
const longestMaskMilliseconds = 20_000
let dropMask: ReturnType<typeof setTimeout> | undefined

export function MASK(): void {
  isUp.value = true
  clearTimeout(dropMask)
  dropMask = setTimeout(UNMASK, longestMaskMilliseconds)
}

export function UNMASK(): void {
  isUp.value = false
  clearTimeout(dropMask)
}

let screensLeft = 0

/** The learner has left a screen. What is still under way there raises the mask over none of the next screens. */
export function leaveMaskBehind(): void {
  screensLeft += 1
  UNMASK()
}

/** `MASK` or `UNMASK`, for later: it does nothing once the learner has left the present screen. */
export function whileHere(change: () => void): () => void {
  const leftBefore = screensLeft
  return () => {
    if (screensLeft === leftBefore) change()
  }
}

/** The mask stands while the task runs, however it ends, and while the learner stays on the screen. */
export async function masked<T>(task: () => Promise<T>): Promise<T> {
  return maskHere()(task)
}

/** For several tasks in a row. Once the learner has left the screen, none of them raises the mask. */
export function maskHere(): typeof masked {
  const [raise, lower] = [whileHere(MASK), whileHere(UNMASK)]
  return async (task) => {
    // One task within another leaves the mask to that one.
    const isWithin = isUp.value
    raise()
    try {
      return await task()
    } finally {
      if (!isWithin) lower()
    }
  }
}

/** What taps have been waiting for longer than a moment: is it still wanted? */
const coming = shallowReactive(new Set<() => boolean>())

/** What was tapped is on its way. No mask: whoever would rather have something else taps that. */
export const isComing = computed(() => [...coming].some((isWanted) => isWanted()))

/** A tap is being answered, with the mask or without: nothing else shall come in between. */
export const isAnswering = computed(() => isMasked.value || isComing.value)

/** As long as lists wait before they say that something is on its way. */
const momentMilliseconds = 150

/** Answers a tap that waits for files of the app, until the returned function is called. */
export function showComing(isWanted: () => boolean): () => void {
  const moment = setTimeout(() => coming.add(isWanted), momentMilliseconds)
  return () => {
    clearTimeout(moment)
    coming.delete(isWanted)
  }
}
