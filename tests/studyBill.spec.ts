/*
 * Browser tests of the yearly study bill, a stack of full-screen slides turned by swiping. A bill
 * needs study in the year before, so tests either have the backend record an hour there or put a
 * whole answer in its place, and only then open the page. Slides are recognised by words on them,
 * and each swipe waits for its slide to stand before the next begins. The rest covers charts that
 * come late, small screens, refused or failed answers, a sign-in in between, and the music.
 */
import type { Locator, Page } from '@playwright/test'
import type { SentBill } from '../src/api/record/bill'
import { expect, hold, test, trouble } from './learner'

const address = '/#/profile/mystudybill'
const lastYear = new Date().getFullYear() - 1

/** A course that took them an hour: who hasn't studied in that year has no bill. */
async function studyLastYear(page: Page, account: string): Promise<void> {
  // The day lies in May, which is why the chart of months is later expected to name 5月 with 1h.
  await page.request.post('/demo-backend/commands/finish', { data: { account, day: `${lastYear}-05-06` } })
}

/** The slide that fills the screen, by words on it. */
const slide = (page: Page, words: string): Locator => page.locator('section').filter({ hasText: words })
const chart = (page: Page, words: string): Locator => slide(page, words).locator('canvas')

/**
 * Not quite 1, so that a fraction of a pixel doesn't fail a slide in its place, while one still
 * turning does.
 */
const stands = (page: Page, words: string): Promise<void> =>
  expect(slide(page, words)).toBeInViewport({ ratio: 0.99 })

/** Turns to the next slide, or to the one before, which has these words on it. */
async function swipeTo(page: Page, words: string, direction: 'up' | 'down' = 'up'): Promise<void> {
  const { width, height } = page.viewportSize()!
  // Over more than half of the screen: a slow finger counts, too.
  const [from, to] = direction === 'up' ? [0.85, 0.15] : [0.15, 0.85]
  // On a screen 800 high, a swipe up runs from 680 to 120, and one down the other way. The steps
  // in between give the slider movements to follow, not a single jump.
  await page.mouse.move(width / 2, height * from)
  await page.mouse.down()
  await page.mouse.move(width / 2, height * to, { steps: 4 })
  await page.mouse.up()
  await stands(page, words)
}

/** The first slide stands, and nothing lies over it any more. */
async function openBill(page: Page): Promise<void> {
  await page.goto(address)
  await stands(page, '学习账单')
  await expect(page.getByRole('status')).toHaveCount(0)
}

async function setSkin(page: Page, value: string): Promise<void> {
  await page.request.get('/demo-backend/requests')
  await page.request.post('/demo-backend/rules', { data: { key: 'STUDY_BILL_STYLE', value } })
}

test('somebody who studied for one hour finds it in their bill, slide by slide', async ({
  page,
  learner,
}) => {
  await studyLastYear(page, learner)
  await openBill(page)
  await swipeTo(page, `截止${lastYear}年12月31日`)
  await swipeTo(page, '相当于读完了一整部三字经')
  await expect(chart(page, '累计学习时长')).toBeInViewport()
  await swipeTo(page, '学习课程')
  await expect(page.getByRole('img', { name: /5月 1h/ }).locator('canvas')).toBeInViewport()
  await swipeTo(page, '时段分布')
  await expect(chart(page, '时段分布')).toBeInViewport()
  // Nothing to be known for yet: the year ends here.
  await swipeTo(page, 'END')
  // The opening slide and the five swiped to above: no further slide may be there for a learner
  // with so little to tell.
  await expect(page.locator('section')).toHaveCount(6)
})

test('whoever comes from another screen finds the light in its place, too', async ({ page, learner }) => {
  await studyLastYear(page, learner)
  await page.goto('/#/profile/mycourse')
  await expect(page.getByRole('listitem').first()).toBeVisible()
  // slice(2) cuts "/#" off the address. Setting only the hash keeps the app running, so the bill
  // opens from another screen and not from a fresh load.
  await page.evaluate((hash) => void (location.hash = hash), address.slice(2))
  await stands(page, '学习账单')
  const isInPlace = (): Promise<boolean> =>
    page.evaluate(() => {
      const [light, place] = ['.orb', '.swiper-slide-active .holds-light'].map((part) =>
        document.querySelector(part)!.getBoundingClientRect(),
      )
      // The light's upper edge belongs at the middle of its place: for a place from 100 to 140, it
      // has to be within 2 pixels of 120. This is polled, as the slide may still be moving.
      return Math.abs(light!.top - (place!.top + place!.bottom) / 2) < 2
    })
  await expect.poll(isInPlace).toBe(true)
})

test('the slides stand in their order before the charts have come', async ({ page, learner }) => {
  await studyLastYear(page, learner)
  // Held before the bill opens, so the slides have to be laid out without the chart scripts.
  const charts = await hold(page, /library-.*\.js/)
  await openBill(page)
  const withCharts = ['累计学习时长', '学习课程', '时段分布']
  for (const words of ['第一次开启', ...withCharts, 'END']) await swipeTo(page, words)
  charts.release()
  // The way back starts from the last slide, so the words are needed in reverse. reverse() changes
  // the list itself, which does no harm as the first pass is over.
  for (const words of withCharts.reverse()) {
    await swipeTo(page, words, 'down')
    await expect(chart(page, words)).toBeInViewport()
  }
})

test('on the smallest phone, nothing of the light skin is cut off', async ({ page }) => {
  await setSkin(page, '1')
  // Values that need much room: a long name, unrounded fractions, ten interests, a beat rate of
  // 100. Months and interests are JSON inside strings, so they are encoded once more when the
  // whole bill is.
  const bill: SentBill = {
    personInfo: { memberName: '阿依古丽·买买提江·欧阳', firstLoginDate: '2020-3-8' },
    totaLearningTime: { studyTotalTime: 412.33333333, beatRate: 100 },
    learningTrajectory: {
      courseTotal: 1284,
      courseDoneTotal: 1190,
      avgStudyTime: 12.333333333333334,
      longestStudyTime: 14,
      continueStudyDay: 121,
      studyMonthJson: '[31,28,44,35,12,40,38,51,30,29,41,33]',
    },
    interestPreference: JSON.stringify(Array.from({ length: 10 }, (_, at) => `零售门店经营${at}`)),
    learningPeriod: { courseHourJSON: '0' },
    learningTags: {
      neglectSleepMeals: 99,
      weeklyStudyTime: 8,
      debrisManiac: 70,
      fabulouslyRich: 90,
      integralValue: 12_000,
      fedexExpress: 12,
      taskNum: 12,
      everyExamPass: 100,
      videoMan: 90,
    },
  }
  await trouble(page, { path: 'profile/studyBill', status: 200, body: JSON.stringify(bill) })
  await page.setViewportSize({ width: 320, height: 568 })
  await openBill(page)
  await page.getByRole('button', { name: '开启我的账单1.0' }).click()

  await stands(page, '第一次开启')
  const rest = ['学习轨迹', '学习成就', '时段分布', '标签达人', '我们不见不散']
  // Lists the parts that reach more than a pixel past the right or lower edge of their own slide,
  // or past the left edge of the screen. Measuring against the slide makes the check work for
  // slides out of sight, too. It returns texts, or the markup of parts without any, so that a
  // failure tells what was cut off.
  const cutOff = (): Promise<string[]> =>
    page.locator('section').evaluateAll((slides) =>
      slides.flatMap((slide) => {
        const { right, bottom } = slide.getBoundingClientRect()
        return [...slide.querySelectorAll('p, dd, li, canvas, [role=img]')]
          .filter((part) => {
            const box = part.getBoundingClientRect()
            return box.bottom > bottom + 1 || box.right > right + 1 || box.left < -1
          })
          .map((part) => part.textContent || part.outerHTML)
      }),
    )
  for (const words of rest) {
    await expect.poll(cutOff).toEqual([])
    await swipeTo(page, words)
  }
  // The average of 12.333333333333334 is shown with one decimal. Its slide has been passed by now,
  // so the image has to exist but need not be in view.
  await expect(page.getByRole('img', { name: '12.3', exact: true })).toBeAttached()
})

test('without a bill, or without an answer, the learner stays where they are', async ({ page }) => {
  await page.goto('/#/profile/setting')
  await expect(page.getByRole('button', { name: '退出登录' })).toBeVisible()
  const open = (): Promise<void> => page.evaluate((hash) => void (location.hash = hash), address.slice(2))
  await open()
  const refusal = page.getByText('暂未生成年度账单,请联系系统管理员')
  await expect(refusal).toBeVisible()
  await expect(page).toHaveURL(/setting$/)

  // Whoever has gone back by then hears nothing of it.
  await expect(refusal).toBeHidden()
  // The first message has gone by now, so the next check for it speaks for this second request
  // alone.
  const bill = await hold(page, /profile\/studyBill/)
  await open()
  await bill.isAsked
  await page.goBack()
  // The refusal arrives only after the learner has gone back, when it no longer concerns them.
  await bill.arrive()
  await expect(refusal).toBeHidden()
  await expect(page).toHaveURL(/setting$/)

  await trouble(page, { path: 'STUDY_BILL_STYLE', status: 500 })
  await open()
  await expect(page.getByText('数据加载失败')).toBeVisible()
  await expect(page).toHaveURL(/setting$/)
})

test('the bill that was tapped opens after a sign-in that came between', async ({ page, learner }) => {
  await studyLastYear(page, learner)
  await page.goto('/#/home/profile')
  // Only one request is refused, so the bill can be had once the learner has signed in again.
  await trouble(page, { path: 'profile/studyBill', status: 401, times: 1 })
  // The banner turns once it is seen, and the bill stands on its second slide.
  await page.getByRole('button', { name: '知识图谱' }).scrollIntoViewIfNeeded()
  await page.getByRole('button', { name: '学习账单' }).click()
  await page.getByLabel('账号').fill(learner)
  await page.getByLabel('密码').fill('learner123')
  await page.getByRole('button', { name: '登录', exact: true }).click()
  await stands(page, '学习账单')
})

test('the music plays, is silent while the app is out of sight, and stays off once it was', async ({
  page,
  learner,
}) => {
  await studyLastYear(page, learner)
  // Phones play nothing before the first touch.
  await page.addInitScript(() => {
    // The real play is kept before it is replaced, as it has to be called once the page was
    // touched.
    const { play } = HTMLMediaElement.prototype
    let isTouched = false
    // Listening in the capture phase on the window notes the touch before handlers further down
    // can start the music.
    addEventListener('pointerdown', () => (isTouched = true), true)
    HTMLMediaElement.prototype.play = function () {
      return isTouched ? play.call(this) : Promise.reject(new DOMException('', 'NotAllowedError'))
    }
  })
  // slice(1) drops the leading slash, so the query stands before the hash:
  // /?phone=android#/profile/mystudybill.
  await page.goto(`/?phone=android${address.slice(1)}`)
  const button = page.getByRole('button', { name: '音乐' })
  const isSilent = (): Promise<boolean> =>
    page.locator('audio').evaluate((audio: HTMLAudioElement) => audio.paused)
  const tell = (event: string): Promise<void> =>
    page.evaluate((name) => void document.dispatchEvent(new Event(name)), event)

  await expect(button).toHaveAttribute('aria-pressed', 'false')
  await button.click()
  await expect(button).toHaveAttribute('aria-pressed', 'true')
  await expect.poll(isSilent).toBe(false)
  await tell('pause')
  await expect.poll(isSilent).toBe(true)
  await tell('resume')
  await expect.poll(isSilent).toBe(false)

  await button.click()
  await expect(button).toHaveAttribute('aria-pressed', 'false')
  // Coming back into sight may only resume music that was on; after the learner has switched it
  // off, the same pair of events must leave it silent.
  await tell('pause')
  await tell('resume')
  expect(await isSilent()).toBe(true)
})
