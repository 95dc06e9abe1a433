/** The learner has asked the phone for less motion. Styles ask by themselves. */
export function prefersStillness(): boolean {
  return matchMedia('(prefers-reduced-motion: reduce)').matches
}

/** How the app scrolls by itself. */
export function scrollManner(): ScrollBehavior {
  return prefersStillness() ? 'auto' : 'smooth'
}
