/**
 * A phone's shell says `resume` when the learner takes the app up again. Chromium has an event of that name, too: it
 * wakes a page that had to sleep, also while nobody looks at it, and in a shell beside the shell's own word. Only that
 * one, which a script fires, gets through.
 */
export function ignoreBrowserWakes(): void {
  const hear = (event: Event): void => {
    if (event.isTrusted) event.stopImmediatePropagation()
  }
  // On its way to the document, and so before everybody who listens there.
  window.addEventListener('resume', hear, { capture: true })
}
