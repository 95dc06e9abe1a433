/*
 * Makes one tap, holds back its answer, taps something else and checks that the late answer
 * doesn't take over. The film test runs once for a document and once for an exam, each with the
 * request to hold and a piece of the address that would follow. The topic test holds the answers
 * of two taps and expects both buttons to change before either is answered.
 */
import type { Page } from '@playwright/test'
import type { Course } from '../src/api/course'
import { alter, expect, hold, openHome, test } from './learner'

/* An answer is on its way, and the learner taps something else. */

const tap = (page: Page, name: string, exact = false): Promise<void> =>
  page.getByRole('button', { name, exact }).click()

for (const { what, course, film, slow, next } of [
  {
    what: '消防安全手册',
    course: 'fire-safety',
    film: '灭火器的使用',
    slow: /down-encode-auth/,
    next: '/file/preview/',
  },
  {
    what: '入职安全考试',
    course: 'first-week',
    film: '办公区安全',
    slow: /\/enterExam-.*\.js/,
    next: 'exam-first-week',
  },
])
  test(`whoever plays a film while ${what} is on its way stays with the film`, async ({ page }) => {
    // Everything may be studied at once.
    await alter(page, `**/course-front/info/${course}*`, ({ courseChapters, ...rest }: Course) => {
      const chapters = courseChapters.map((chapter) => ({ ...chapter, learnSequence: 0 }))
      return { ...rest, courseChapters: chapters, learnSequence: 0 }
    })
    await page.goto(`/#/study/course/detail/${course}`)
    if (course === 'first-week') await tap(page, '第二天 安全与制度')
    const answer = await hold(page, slow)
    const asked: string[] = []
    // Listens from before the tap, so that whatever the first tap leads to is noted, even after
    // the film has begun.
    page.on('request', (request) => asked.push(request.url()))
    await tap(page, what, course === 'fire-safety')
    await answer.isAsked
    // Tap and look are repeated together until the player is there. The short limit inside keeps
    // one failed try from using up all the time.
    await expect(async () => {
      await tap(page, film)
      await expect(page.locator('video')).toBeVisible({ timeout: 2000 })
    }).toPass()
    await answer.arrive()
    // The late answer has arrived by now. An address with this piece would mean that the page
    // still followed the first tap.
    expect(asked.filter((url) => url.includes(next))).toEqual([])
    await expect(page.locator('video')).toBeVisible()
  })

test('each topic is followed by itself, and says so before the answer is there', async ({ page }) => {
  await openHome(page)
  const topics = page.getByRole('button', { name: /^关注 / })
  await expect(async () => {
    await page.mouse.wheel(0, 900)
    await expect(topics.nth(1)).toBeVisible({ timeout: 1000 })
  }).toPass()
  // The names are read before the first tap. A followed topic begins with 已关注 and no longer
  // matches the locator, so the second one would move up to its place.
  const [first, second] = await topics.evaluateAll((all) =>
    all.map((topic) => topic.getAttribute('aria-label')!),
  )
  const answers = await hold(
    page,
    (url) => url.pathname.includes('follow') || url.pathname.includes('attention'),
  )
  for (const name of [first!, second!]) {
    await tap(page, name)
    await expect(page.getByRole('button', { name: `已${name}` })).toBeVisible()
  }
  answers.release()
  await expect(page.getByText('关注成功')).toBeVisible()
})
