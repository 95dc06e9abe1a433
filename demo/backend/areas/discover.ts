/*
 * Serves a single HTML page with cards that lead to two courses and a competition. The cards are
 * made once, when the area is set up, and each request only puts them into the page, so a name or
 * cover changed afterwards doesn't show.
 */
import type { Area } from '../index.ts'
import { oneOf } from '../lists.ts'
import { createCompetitions } from './competition/competitions.ts'
import { createCourses } from './course/courses.ts'

/** The firm's own page behind the tab 发现: what is worth a look this week. */
export const area: Area = (app, { of }) => {
  const { courses } = of(createCourses)
  const { competitions } = of(createCompetitions)
  const finds = [
    { path: 'study/course/detail', thing: oneOf(courses, 'short-5'), why: '门口三秒，决定顾客进不进来。' },
    { path: 'match/detail', thing: oneOf(competitions, 'contest-window'), why: '看看同事们的新春橱窗。' },
    {
      path: 'study/course/detail',
      thing: oneOf(courses, 'customer-talk'),
      why: '晨会练一句，当天就用得上。',
    },
  ]
  // {origin} has no dollar sign, so it goes into the page as literal text, unlike the values
  // around it. The _top target opens the link in the whole window, even when the page sits in a
  // frame.
  const cards = finds.map(
    ({ path, thing: { id, name, coverPath }, why }) =>
      `<a target="_top" href="{origin}/#/${path}/${id}"><img src="/${coverPath}" alt=""><span><b>${name}</b>${why}</span></a>`,
  )

  // page is defined further down, which works because it is called only when a request comes in.
  app.get('/app/discover/', (_request, reply) => reply.type('text/html; charset=utf-8').send(page(cards)))
}

const page = (cards: string[]): string => `<!doctype html><html lang="zh-CN"><meta charset="utf-8">
<meta name="viewport" content="width=device-width"><title>本周发现</title><style>
body { margin: 0; padding: 16px; background: #f5f7fb; color: #646a73; font: 14px/1.6 system-ui }
h1 { margin: 0 0 12px; color: #1f2329; font-size: 18px }
a { display: block; margin-bottom: 12px; overflow: hidden; border-radius: 8px; background: #fff; color: inherit; text-decoration: none }
img { display: block; width: 100%; aspect-ratio: 16 / 9; object-fit: cover }
span { display: block; padding: 8px 12px 12px }
b { display: block; color: #1f2329; font-size: 16px }
</style><h1>本周发现</h1>${cards.join('')}</html>`
