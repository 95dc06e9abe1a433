import { currentRoute, goBack, presentVisit } from './history'

/**
 * Is the learner still here? For an answer that may come late: false once they have gone on, also where they have gone
 * back and opened the same screen again. Whoever returns from a screen further on is still here.
 */
export function stillHere(): () => boolean {
  const { fullPath } = currentRoute()
  const visit = presentVisit()
  // An address that opens no screen, such as a link to a page elsewhere, is left again at once: there is no visit to it.
  const isSameVisit = (): boolean => !visit || presentVisit() === visit
  return () => isSameVisit() && currentRoute().fullPath === fullPath
}

/** Back, if the learner is still here by then. */
export function backFromHere(): () => void {
  const isHere = stillHere()
  return () => {
    if (isHere()) goBack()
  }
}
