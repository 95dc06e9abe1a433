import { shallowRef } from 'vue'

/*
 * The newest wish counts, in the whole app: whoever taps a film while a file is still on its way wants the film. Only a
 * tap is a wish. What it sets going asks whether that still stands (`stillWanted`), however deep it lies.
 */

const wishes = shallowRef(0)

/** The last tap that hasn't been counted. To send a form is one, too. */
let tap: Event | undefined
for (const type of ['click', 'submit']) window.addEventListener(type, (event) => (tap = event), true)

/**
 * For what opens at once, a sheet on top of the screen, too: whoever opens one stays there. What waits for an answer
 * before it opens something asks `stillWanted`, which counts, too.
 */
export function countTap(): void {
  // A tap has a phase for as long as the page hears of it. Whatever runs later is a consequence.
  if (tap?.eventPhase) wishes.value += 1
  tap = undefined
}

/** The tap has answered a question: whoever asked goes on with the wish that they had. */
export function takeAsAnswer(): void {
  tap = undefined
}

/** Has nobody wished for anything else since? */
export function newestWish(): () => boolean {
  countTap()
  return presentWish()
}

/** Like `newestWish`, for what no tap has asked for by itself, such as a navigation. */
export function presentWish(): () => boolean {
  const own = wishes.value
  return () => own === wishes.value
}

/** A wish that comes by no tap on the page: a push message, a link from outside, what has waited for a sign-in. */
export function newWish(): () => boolean {
  wishes.value += 1
  return newestWish()
}
