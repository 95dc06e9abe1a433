/**
 * The light-learning site lets the app's learners in by a door of their own: it wants the lesson's key, and where to go
 * then. A lesson without a key opens by its own address.
 *
 *     https://site/x/course?id=42  ->  https://site/partner/42?fromUri=https%3A%2F%2Fsite%2Fx%2Fcourse
 */
export function partnerAddress(lesson: string): string {
  const [page = '', query = ''] = lesson.split('?')
  const [site] = page.split('/x/')
  const [, key] = query.split('=')
  return key ? `${site}/partner/${key}?fromUri=${encodeURIComponent(page)}` : lesson
}
