/*
 * The newest wish counts, in the whole app: whoever taps a film while a file is still on its way wants the film. Only a
 * tap is a wish. What it sets going asks whether that still stands (`stillWanted`), however deep it lies.
 */

let wishes = 0

/** The last tap that hasn't been counted. To send a form is one, too. */
let tap: Event | undefined
for (const type of ['click', 'submit']) window.addEventListener(type, (event) => (tap = event), true)

/** For what opens at once. What waits for an answer before it opens something asks `stillWanted`, which counts, too. */
export function countTap(): void {
  // A tap has a phase for as long as the page hears of it. Whatever runs later is a consequence.
  if (tap?.eventPhase) wishes += 1
  tap = undefined
}

/** The tap has answered a question: whoever asked goes on with the wish that they had. */
export function takeAsAnswer(): void {
  tap = undefined
}

/** Has nobody wished for anything else since? */
export function newestWish(): () => boolean {
  countTap()
  const own = wishes
  return () => own === wishes
}

/** Counts what a tap has opened on top of the screen. */
let layers = 0

/** A sheet or a panel takes no film's place, but whoever opens one stays on the screen. */
export function countLayer(): void {
  if (tap?.eventPhase) layers += 1
}

/** For a way to another screen: has the learner neither wished for anything else since, nor opened anything here? */
export function stillLeaving(): () => boolean {
  const [ownWish, ownLayer] = [wishes, layers]
  return () => ownWish === wishes && ownLayer === layers
}

/** A wish that comes by no tap on the page: a push message, a link from outside, what has waited for a sign-in. */
export function newWish(): () => boolean {
  wishes += 1
  return newestWish()
}
