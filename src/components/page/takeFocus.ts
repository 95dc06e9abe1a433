import { liesOnTop } from '@/commons/onTop'

let heading: HTMLElement | null = null

/**
 * Keyboards and screen readers go along with the learner: Back finds what they had tapped, and a new screen says its
 * heading, or at least its first control while it has none.
 */
export function takeFocus(screen: HTMLElement, tapped?: HTMLElement): void {
  heading = screen.querySelector<HTMLElement>('h1')
  if (heading) heading.tabIndex = -1
  const places = [tapped, heading?.textContent.trim() ? heading : null, screen.querySelector('button')]
  for (const place of places) {
    // Some screens begin with a field to write in.
    if (liesOnTop() || screen.contains(document.activeElement)) return
    place?.focus({ preventScroll: true })
  }
}

/** A frame has come in place of the one that stood while its screen was loading. */
export function takeFocusAgain(frame: HTMLElement): void {
  if (heading && !heading.isConnected) takeFocus(frame)
}

/**
 * The learner has been led somewhere: by the answer sheet, or because an answer is missing there. With a keyboard they
 * go on from it, and a screen reader says it.
 */
export function focusPlace(place: Element | null | undefined): void {
  if (!(place instanceof HTMLElement)) return
  if (place.tabIndex < 0) place.tabIndex = -1
  place.focus({ preventScroll: true })
}

/** "Next" keeps the focus. Where it has nothing more to do, the new question gets it. */
export function focusAfterStep(question: Element | null | undefined): void {
  if (document.activeElement?.matches(':disabled')) focusPlace(question)
}
