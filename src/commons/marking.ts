/** Text is marked: a finger that moves may be drawing its ends apart, and iPhones tell the page of that as of any touch. */
export function isTextMarked(): boolean {
  return getSelection()?.isCollapsed === false
}
