import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { root } from '@/commons/root'
import { takeUpReading } from '@/dao/readElsewhere'
import { deliverWaiting } from '@/dao/studyDelivery'
import { createStudyRecords } from '../../../demo/backend/areas/course/studyRecords'
import type { DemoMember } from '../../../demo/backend/company'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useLoginStore } from '../account/login'
import { useStudyStore } from './study'
import { WebPageStudy } from './webPageStudy'

const place = vi.hoisted(() => ({ isPhone: true }))
vi.mock('@/commons/env', async (original) => ({
  ...(await original<object>()),
  get isPhone() {
    return place.isPhone
  },
  get isBrowser() {
    return !place.isPhone
  },
}))

const { backend, signInColleague } = useDemoBackend()
/** The clock is a toy here; the network is real. */
const { setTimeout: wait } = globalThis
const startClock = (now = Date.now()): unknown =>
  vi.useFakeTimers({ now, toFake: ['setInterval', 'clearInterval', 'Date', 'performance'] })

let learner: DemoMember
let study: WebPageStudy

beforeEach(async () => {
  startClock()
  place.isPhone = true
  learner = signInColleague()
  root.global.currentUser = learner
  await useStudyStore().getCourseInfo({ courseId: 'customer-talk' })
  study = new WebPageStudy(useStudyStore().courseSections[1]!)
})
afterEach(() => {
  study.end()
  vi.useRealTimers()
})

async function network(): Promise<void> {
  for (let turn = 0; turn < 4; turn += 1) {
    await fetch('/demo-backend/troubles')
    await new Promise((resolve) => wait(resolve, 2))
  }
}
async function pass(seconds: number): Promise<void> {
  await network()
  vi.advanceTimersByTime(seconds * 1000)
  await network()
}

/** What the platform has booked, stretch by stretch. */
async function booked(): Promise<number[]> {
  await deliverWaiting()
  await network()
  const { logs } = backend().demo.of(createStudyRecords)
  return logs.filter(({ memberId }) => memberId === learner.id).map(({ seconds }) => seconds)
}

/** As after "back" from a page that has taken the app's place, or after a reload. */
function startAnew(): void {
  study.end()
  startClock(Date.now())
  takeUpReading()
}

it.each([
  { minutes: 20, counted: 1200 },
  { minutes: 9 * 60, counted: 3600 },
])('$minutes minutes on a page in the place of the app count $counted s, once', async (row) => {
  study.loaded()
  await pass(5)
  study.openedOutside()
  // A slow page: the app is still there.
  await pass(8)
  window.dispatchEvent(new Event('pagehide'))
  await pass(row.minutes * 60)
  startAnew()
  expect(await booked()).toEqual([5, 8, row.counted])
  startAnew()
  expect(await booked()).toEqual([5, 8, row.counted])
})

it('an iPhone shows the app as it was: that time counts, too, and what follows', async () => {
  takeUpReading()
  study.loaded()
  await pass(5)
  study.openedOutside()
  await pass(8)
  window.dispatchEvent(new Event('pagehide'))
  await pass(600)
  window.dispatchEvent(Object.assign(new Event('pageshow'), { persisted: true }))
  await pass(20)
  study.end()
  expect((await booked()).sort((a, b) => a - b)).toEqual([5, 8, 20, 600])
})

it('a reload is no reading, and neither is what else takes the place of the app', async () => {
  study.loaded()
  await pass(5)
  window.dispatchEvent(new Event('pagehide'))
  await pass(600)
  startAnew()
  expect(await booked()).toEqual([5])

  study = new WebPageStudy(useStudyStore().courseSections[1]!)
  study.openedOutside()
  await pass(10)
  window.dispatchEvent(new Event('pagehide'))
  startAnew()
  expect(await booked()).toEqual([5, 10])
})

it('what somebody has read waits for them, whoever signs in on the way back', async () => {
  study.openedOutside()
  window.dispatchEvent(new Event('pagehide'))
  await pass(600)
  const login = useLoginStore()
  const session = login.authorization
  root.global.currentUser = signInColleague()
  startAnew()
  expect(await booked()).toEqual([0])
  root.global.currentUser = learner
  login.authorization = session
  expect(await booked()).toEqual([0, 600])
})

it.each([
  {
    where: 'in a tab of its own, which hides the app',
    isPhone: true,
    isHidden: true,
    back: 'visibilitychange',
  },
  { where: 'at a computer, in a window beside the app', isPhone: false, isHidden: false, back: 'focus' },
])('$where, the page counts until the learner is back', async ({ isPhone, isHidden, back }) => {
  study.end()
  place.isPhone = isPhone
  study = new WebPageStudy(useStudyStore().courseSections[1]!)
  study.loaded()
  await pass(5)
  study.openedOutside()
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
  if (isHidden) document.dispatchEvent(new Event('visibilitychange'))
  await pass(600)
  hidden.mockReturnValue(false)
  for (const teller of [document, window]) teller.dispatchEvent(new Event(back))
  await pass(20)
  study.end()
  expect(await booked()).toEqual([5, 600, 20])
})

it('an app that is closed behind such a tab books nothing more when it is opened again', async () => {
  study.openedOutside()
  const hidden = vi.spyOn(document, 'hidden', 'get').mockReturnValue(true)
  document.dispatchEvent(new Event('visibilitychange'))
  await pass(60)
  window.dispatchEvent(new Event('pagehide'))
  await pass(600)
  hidden.mockReturnValue(false)
  startAnew()
  expect(await booked()).toEqual([60])
})
