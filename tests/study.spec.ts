/*
 * Browser tests of the course page: which section may open, where study goes on, what is recorded,
 * and how late, failed or changed answers are met. Tests open a course by its address, tap rows
 * found through section(), and then look both at the page and at what the demo backend was asked.
 * Answers are held, altered or made to fail before the step that asks for them, since a request
 * that has already gone out can no longer be caught. Changes made on another device are imitated
 * by posting commands straight to the backend while the page knows nothing of them.
 */
import type { Locator, Page } from '@playwright/test'
import type { Course } from '../src/api/course'
import {
  alter,
  expect,
  flickerNetwork,
  hold,
  isTakenUp,
  openHome,
  received,
  tapUntil,
  test,
  trouble,
} from './learner'

/**
 * Each entry names a course, the locked row to tap and the message expected. closedChapter is set
 * where the row lies in a chapter that has to be unfolded first; undefined skips that tap.
 */
const refusals = [
  {
    course: 'fire-safety',
    closedChapter: undefined,
    locked: '消防安全手册',
    message: '请您先完成前一节课程！',
  },
  { course: 'first-week', closedChapter: /第二天/, locked: '办公区安全', message: '请您先完成前一章课程！' },
]
for (const { course, closedChapter, locked, message } of refusals) {
  test(`${locked} waits for its turn`, async ({ page }) => {
    await openCourse(page, course)
    if (closedChapter) await page.getByRole('button', { name: closedChapter }).click()
    await section(page, locked).first().click()
    await expect(page.getByText(message)).toBeVisible()
    await expect(page).toHaveURL(new RegExp(`detail/${course}`))
    // A refusal must not begin any study, so besides the message and the unchanged address the
    // list of started logs has to be empty.
    expect(await startedLogs(page)).toEqual([])
  })
}

test('a video left early goes on where it stopped', async ({ page }) => {
  await openCourse(page, 'fire-safety')
  await page.getByRole('button', { name: /第二章/ }).click()
  await section(page, '火场逃生三要点').click()
  const video = page.locator('video')
  await video.evaluate((player: HTMLVideoElement) => player.play())
  await expect.poll(() => secondOf(video), { timeout: 15_000 }).toBeGreaterThan(2)
  // The wait is set up before the tap that causes the commit; begun afterwards, it could miss a
  // quick answer. Awaiting it before the course is opened again makes sure that the position was
  // answered for first.
  const lastCommit = page.waitForResponse('**/video-progress')
  await page.getByRole('button', { name: '返回' }).click()
  await lastCommit

  await page.goto('/#/study/course/detail/fire-safety')
  await expect(section(page, '火场逃生三要点')).toHaveAttribute('aria-current', 'true')
  await expect(section(page, '火场逃生三要点')).toContainText('学习中')
  // A lower bound and no exact second: the film ran on between the poll that saw more than 2 and
  // the tap that left the page.
  await expect.poll(() => secondOf(video)).toBeGreaterThanOrEqual(2)
})

test('the film that a course goes on with is asked for once, while its marks are still on their way', async ({
  page,
}) => {
  let asked = 0
  // Number turns the match into 1 or 0, so asked grows by one for each request whose address
  // contains info-app. The listener has to be in place before the page is opened.
  page.on('request', (request) => (asked += Number(request.url().includes('info-app'))))
  const marks = await hold(page, /course-section-progress/)
  await page.goto('/#/study/course/detail/fire-safety')
  await marks.isAsked
  await expect.poll(() => asked).toBe(1)
  marks.release()
  await expect(page.locator('video')).toHaveAttribute('src', /fire-safety-1-1/)
  // Counted again once the player has its source: the marks have arrived by then, and a second
  // request caused by them would make this 2.
  expect(asked).toBe(1)
})

test('a course is not read again for each section that is studied on its page', async ({ page }) => {
  await openCourse(page, 'fire-safety')
  await page.getByRole('button', { name: /第二章/ }).click()
  await section(page, '三楼疏散路线').first().click()
  await expect(page.getByRole('img', { name: '三楼疏散路线' }).first()).toBeVisible()
  // The readings made so far are the measure. They are taken while the picture is still open,
  // because closing it sends the commit that might cause another reading.
  const readings = await received(page, 'course-section-progress')
  const lastCommit = page.waitForResponse('**/doc-progress')
  await page.keyboard.press('Escape')
  // The comparison has to wait for the commit to be dealt with; made earlier, it would pass before
  // a needless reading could show.
  await isTakenUp(page, lastCommit)
  expect(await received(page, 'course-section-progress')).toEqual(readings)
})

test('what is studied stays in sight: on coming back, and when the next film begins by itself', async ({
  page,
}) => {
  // Index 17 of the second chapter, its eighteenth section, becomes a manual that opens on a page
  // of its own. It lies far enough down the list that a lost scroll position shows on coming back.
  await alter(page, /course-front\/info\/daily-lessons/, (course: Course) => {
    const manual = { name: '晨会手册', sectionType: 1, resourceId: 'file-guide' }
    Object.assign(course.courseChapters[1]!.courseChapterSections[17]!, manual)
    return course
  })
  await openCourse(page, 'daily-lessons')
  await page.getByRole('button', { name: /^2 月/ }).click()
  const manual = section(page, '晨会手册')
  await manual.evaluate((row) => row.scrollIntoView({ block: 'center' }))
  const { y } = (await manual.boundingBox())!
  await manual.click()
  await expect(page).toHaveURL(/study\/coursePDF/i)
  await page.goBack()
  // The row may stand up to 10 pixels from where it was tapped. The position is polled because the
  // list is built and scrolled only after the return.
  await expect.poll(async () => Math.abs((await manual.boundingBox())!.y - y)).toBeLessThan(10)

  // Takes a point 20 pixels from the row's left edge and 4 above its bottom, and asks which
  // element is uppermost there. Something lying over the row gives another element, and a point
  // outside the screen gives null; both count as covered.
  const isUncovered = (name: string): Promise<boolean> =>
    section(page, name).evaluate((row) => {
      const { left, bottom } = row.getBoundingClientRect()
      return row.contains(document.elementFromPoint(left + 20, bottom - 4))
    })
  await page.getByRole('tab', { name: '简介' }).click()
  await page.getByRole('tab', { name: '章节目录' }).click()
  await expect.poll(() => isUncovered('2 月第 19 课')).toBe(true)

  await section(page, '2 月第 19 课').click()
  const video = page.locator('video')
  await video.evaluate((film: HTMLVideoElement) => film.play())
  // One second before the end, so that the film runs out by itself without being watched in full.
  await video.evaluate((film: HTMLVideoElement) => (film.currentTime = film.duration - 1))
  await page.getByRole('button', { name: '播放下一节' }).click()
  await expect(section(page, '2 月第 20 课')).toHaveAttribute('aria-current', 'true')
  // Lesson 20 is the current one, yet the row after it is checked: the learner should also see
  // what comes next.
  await expect.poll(() => isUncovered('2 月第 21 课')).toBe(true)

  // Turned on its side, the screen must hold the whole video, hence ratio 1; turned back, the list
  // must show the same place again.
  await page.setViewportSize({ width: 812, height: 375 })
  await expect(video).toBeInViewport({ ratio: 1 })
  await page.setViewportSize({ width: 375, height: 812 })
  await expect.poll(() => isUncovered('2 月第 21 课')).toBe(true)

  // This time the section is changed while the screen lies on its side, so the list has to find
  // the new row when it is turned upright.
  await page.setViewportSize({ width: 812, height: 375 })
  await section(page, '2 月第 25 课').click()
  await expect(video).toBeInViewport({ ratio: 1 })
  await page.setViewportSize({ width: 375, height: 812 })
  await expect.poll(() => isUncovered('2 月第 25 课')).toBe(true)
})

test('whoever changes the section quickly gets the last one, and only that is recorded', async ({ page }) => {
  await openCourse(page, 'fire-safety')
  await page.getByRole('button', { name: /第二章/ }).click()
  // The first choice is kept waiting until the second is on the screen, which makes the order of
  // the answers certain.
  const film = await hold(page, /info-app\/file-fire-safety-2-1/)
  await section(page, '火场逃生三要点').click()
  await film.isAsked
  const picture = page.getByRole('img', { name: '三楼疏散路线' }).first()
  await tapUntil(section(page, '三楼疏散路线').first(), picture)
  // Only now does the film of the abandoned section arrive. It must neither take the mark from the
  // picture's row nor bring up a player, and section 2-1 must not appear among the logs.
  await film.arrive()
  await expect(section(page, '三楼疏散路线').first()).toHaveAttribute('aria-current', 'true')
  await expect(page.locator('video')).toHaveCount(0)
  await expect.poll(() => startedLogs(page)).toEqual(['fire-safety-2-2'])
})

test('a lesson that is a picture opens once the network is back, though its request hangs', async ({
  page,
}) => {
  // Only one request hangs, so one that is made anew after the network has flickered gets its
  // answer.
  await trouble(page, { path: 'files/file-fire-safety-2-2', holds: true, times: 1 })
  const asked = page.waitForRequest(/files\/file-fire-safety-2-2/)
  await openCourse(page, 'fire-safety')
  await page.getByRole('button', { name: /第二章/ }).click()
  await section(page, '三楼疏散路线').first().click()
  // The network may flicker only once the request is under way; otherwise there would be nothing
  // hanging to recover from.
  await asked
  await flickerNetwork(page)
  await expect(page.locator('.pswp img').first()).toBeVisible()
})

/**
 * Changing the hash keeps the document and whatever the app holds in memory, unlike a fresh load,
 * which would read the course anew in any case.
 */
const openByAddress = (page: Page): Promise<unknown> =>
  page.evaluate(() => (location.hash = '#/study/course/detail/short-2'))
for (const [way, comeAgain] of Object.entries({
  'by its address': openByAddress,
  'with the Forward key': (page: Page) => page.goForward(),
}))
  test(`a course that was finished elsewhere says so to whoever comes again ${way}`, async ({
    page,
    learner,
  }) => {
    await openHome(page)
    await openByAddress(page)
    await expect(page.getByText('已学完 0/1 节')).toBeVisible()
    await page.goBack()
    await expect(page).toHaveURL(/home$/)
    // The course is finished behind the page's back after 0/1 was shown, so 1/1 can only come from
    // a new reading.
    await page.request.post('/demo-backend/commands/finish', { data: { account: learner, id: 'short-2' } })
    await comeAgain(page)
    await expect(page.getByText('已学完 1/1 节')).toBeVisible()
  })

test('a section opens in its turn also where the one before was done on another device', async ({
  page,
  learner,
}) => {
  await openCourse(page, 'fire-safety')
  const next = section(page, '消防安全手册').first()
  await expect(next.getByRole('img', { name: '未解锁' })).toBeVisible()
  // The row still shows its lock when it is tapped, as the page isn't reloaded. The tap itself has
  // to find out that the section before is done.
  await page.request.post('/demo-backend/commands/finish', { data: { account: learner, id: 'fire-safety' } })
  await next.click()
  await expect(page).toHaveURL(/study\/coursePDF/i)
})

test('homework opens, though the platform takes long to note that it was begun', async ({
  page,
  learner,
}) => {
  await page.request.post('/demo-backend/commands/finish', { data: { account: learner, id: 'first-week' } })
  await page.goto('/#/study/course/detail/first-week')
  await page.getByRole('button', { name: '第五天 回顾' }).click()
  // This answer is never let go, so the change to the homework page cannot have waited for it.
  const note = await hold(page, /start-study/)
  await section(page, '写一份学习总结').click()
  await note.isAsked
  await expect(page).toHaveURL(/workDetails/)
})

test('a withdrawn course says so and leads to the others', async ({ page }) => {
  await openCourse(page, 'old-system')
  await expect(page.getByText('该内容已不存在或已下架')).toBeVisible()
  await page.getByRole('button', { name: '全部课程' }).click()
  await expect(page).toHaveURL(/study\/course\/index/)
})

test('a video whose file did not come opens with the next tap', async ({ page }) => {
  // It is asked for with the course, and once more for its player.
  await page.request.post('/demo-backend/troubles', { data: { path: 'info-app', status: 500, times: 2 } })
  await page.goto('/#/study/course/detail/fire-safety')
  await expect(page.getByRole('alert')).toContainText('课件暂时打不开')
  // Both failures are used up by now, so the request that this tap makes is answered.
  await section(page, '灭火器的使用').click()
  await expect(page.locator('video')).toBeVisible()
})

test('a tap on the lesson that waits there plays it, and leaves it alone once it was paused', async ({
  page,
}) => {
  await openCourse(page, 'daily-lessons')
  const lesson = section(page, '1 月第 1 课')
  const film = page.locator('video')
  const isPaused = (): Promise<boolean> => film.evaluate((film: HTMLVideoElement) => film.paused)
  await expect(lesson).toHaveAttribute('aria-current', 'true')
  expect(await isPaused()).toBe(true)
  await lesson.click()
  await expect.poll(isPaused).toBe(false)
  // The handle keeps the array inside the page, so calls pushed after this step can still be read.
  // The replaced play only takes note, and the film stays paused whatever the tap does.
  const calls = await film.evaluateHandle((film: HTMLVideoElement) => {
    const calls: string[] = []
    film.pause()
    film.play = async () => void calls.push('play')
    return calls
  })
  await lesson.click()
  expect(await calls.jsonValue()).toEqual([])
})

test('a related course takes the place of the open one', async ({ page }) => {
  await openCourse(page, 'fire-safety')
  await page.getByRole('tab', { name: '简介' }).click()
  await page.getByRole('button', { name: '新员工入职第一周' }).click()
  await expect(page.getByRole('heading', { name: '新员工入职第一周' })).toBeVisible()
  await expect(section(page, '欢迎加入')).toHaveAttribute('aria-current', 'true')
  await expect(section(page, '灭火器的使用')).toHaveCount(0)
  // Had the related course been added on top of the first, the way back could lead to fire-safety;
  // it has to lead home.
  await page.getByRole('button', { name: '返回' }).click()
  await expect(page).toHaveURL(/#\/home/)
})

test('a course for computers says so, and one on another site opens there, also by its address', async ({
  page,
}) => {
  const question = page.getByRole('dialog').filter({ hasText: '请在学习平台的电脑版网站打开' })
  await openCourse(page, 'fire-safety')
  await expect(section(page, '灭火器的使用')).toBeVisible()
  await page.evaluate(() => (location.hash = '/study/course/detail/finance-system'))
  await expect(question).toBeVisible()
  await question.getByRole('button', { name: '确认' }).click()
  // Confirming the question leaves the learner with the course that was open before.
  await expect(section(page, '灭火器的使用')).toBeVisible()

  // The backend's own list gives way to a single course for computers, so the same question can be
  // met by a tap as well as by address.
  await page.route(/course-info\/related/, (route) =>
    route.fulfill({ json: { items: [{ id: 'finance-system', name: '财务系统报销实操' }] } }),
  )
  await page.getByRole('tab', { name: '简介' }).click()
  await page.getByRole('button', { name: '财务系统报销实操' }).click()
  await expect(question).toBeVisible()
  await question.getByRole('button', { name: '确认' }).click()
  await expect(page).toHaveURL(/detail\/fire-safety/)

  await page.evaluate(() => (location.hash = '/study/course/detail/partner-lecture'))
  await expect(page.getByRole('dialog', { name: '外部课程' })).toBeVisible()
  await expect(page).toHaveURL(/detail\/fire-safety/)
})

test('related courses come three at a time, and begin anew after the last ones', async ({ page }) => {
  await openCourse(page, 'customer-talk')
  await page.getByRole('tab', { name: '简介' }).click()
  const related = page.locator('section', { hasText: '相关课程' }).getByRole('listitem')
  await expect(related).toHaveCount(3)
  const first = await related.first().innerText()
  const next = page.getByRole('button', { name: '换一批' })
  // A double tap is one step.
  await next.dblclick()
  await expect(related.first()).not.toHaveText(first)
  // With the double tap counted as one step, the second batch is showing and this tap brings the
  // last one, with a single course. Counted as two, the last batch would be showing already, and
  // this tap would wrap round to the first three.
  await next.click()
  await expect(related).toHaveCount(1)
  await next.click()
  await expect(related.first()).toHaveText(first)
})

test('a preview opens every section and records nothing', async ({ page }) => {
  await page.request.get('/demo-backend/requests')
  await page.goto('/#/study/course/preview/fire-safety')
  await page.getByRole('button', { name: /第二章/ }).click()
  await section(page, '灭火器小测验').click()
  // The quiz lies two frames deep, so its heading is looked for inside the inner one.
  await expect(page.frameLocator('iframe').frameLocator('iframe').getByRole('heading')).toBeVisible()
  await page.getByRole('button', { name: '返回' }).click()
  await tapUntil(section(page, '灭火器怎么选'), page.getByRole('img', { name: '灭火器怎么选' }).first())
  expect(await startedLogs(page)).toEqual([])
})

async function openCourse(page: Page, courseId: string): Promise<void> {
  await page.request.get('/demo-backend/requests')
  await page.goto(`/#/study/course/detail/${courseId}`)
}

function section(page: Page, name: string): Locator {
  // A name given as a string matches part of the accessible name, so a row is found even with its
  // state or length beside the title. Callers add first() where several rows may match.
  return page.getByRole('listitem').getByRole('button', { name })
}

function secondOf(video: Locator): Promise<number> {
  return video.evaluate((player: HTMLVideoElement) => player.currentTime)
}

/** The sections for which a study log was asked. */
async function startedLogs(page: Page): Promise<string[]> {
  const answer = await page.request.get('/demo-backend/requests')
  const requests = (await answer.json()) as { url: string }[]
  // Takes the id that follows "start-progress/" or "start-progress?", so an address ending in
  // start-progress/fire-safety-2-2 gives fire-safety-2-2. Other requests give an empty list and
  // drop out; repeated ones stay repeated.
  return requests.flatMap(({ url }) => /start-progress[/?]([\w-]+)/.exec(url)?.[1] ?? [])
}
