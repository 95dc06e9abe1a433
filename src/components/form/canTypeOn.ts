/**
 * A refusal has emptied a field: whether that may take the focus, so that what is typed next goes there. A phone's
 * keyboard would cover the answer, and whoever types elsewhere meanwhile keeps their field.
 */
export function canTypeOn(): boolean {
  return matchMedia('(hover: hover)').matches && !(document.activeElement instanceof HTMLInputElement)
}
