/**
 * A refusal has emptied a field: whether that may take the focus, so that what is typed next goes there. A phone's
 * keyboard would cover the answer, and whoever types elsewhere meanwhile keeps their field, unless that is `emptied`, too.
 */
export function canTypeOn(emptied?: Element | null): boolean {
  const { activeElement } = document
  const typesElsewhere = activeElement instanceof HTMLInputElement && !emptied?.contains(activeElement)
  return matchMedia('(hover: hover)').matches && !typesElsewhere
}
