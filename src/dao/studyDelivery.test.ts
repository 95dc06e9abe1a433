import { expect, it, vi } from 'vitest'
import { uploadOfflineInfo as upload } from '@/store/uploadOfflineInfo'
import { useLoginStore } from '@/store/account/login'
import { setGlobal } from '@/commons/root'
import type { Member } from '@/api/settings'
import type { ReceivedRequest } from '../../demo/backend/controls'
import { createStudyRecords } from '../../demo/backend/areas/course/studyRecords'
import { useDemoBackend } from '../../tests/demoBackend'
import { addStudyTime, insertOffcsInfo, selectAllOffcsInfo } from './offlineCourses'
import { commitsOf, keepCommit, type StudyCommit } from './studyCommits'
import { deliver } from './studyDelivery'

const { backend } = useDemoBackend()
const path = 'batch-study-progress'

/** A signed-in learner with one section on the phone. */
function signIn(account: string): string {
  const { company, sessions } = backend().demo
  const member = company.findMember(account)!
  useLoginStore().authorization = `Bearer__${sessions.open(member)}`
  useLoginStore().isLogin = true
  setGlobal({ currentUser: member as Member })
  insertOffcsInfo({ id: 's1', courseId: 'c1', resourceId: 'r1' }, member.id)
  return member.id
}

const study = (userId: string, studyTime: number, createTime = 1000): void => {
  insertOffcsInfo({ id: 's1', courseId: 'c1', resourceId: 'r1' }, userId)
  addStudyTime({ id: 's1', studyTime, createTime, lessonLocation: 20, resourceTotalTime: 300 }, userId)
}

const uploads = (): ReceivedRequest[] =>
  backend()
    .controls.received()
    .filter(({ url }) => url.includes(path))

/** The seconds that the backend has accepted, batch by batch. */
async function takenTimes(account: string): Promise<number[]> {
  const answer = await fetch(`/demo-backend/offline-study?account=${encodeURIComponent(account)}`)
  return ((await answer.json()) as { studyTime: number }[]).map(({ studyTime }) => studyTime)
}

it.each([path, 'course-section-progress'])(
  'while %s is down, the phone tries again by itself',
  async (down) => {
    vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'], shouldAdvanceTime: true })
    const lin = signIn(`learner+${down}`)
    study(lin, 30)
    backend().controls.trouble({ path: down, status: 503, times: 1 })
    await upload()
    vi.advanceTimersByTime(45_000)
    await expect.poll(() => takenTimes(`learner+${down}`)).toEqual([30])
    vi.useRealTimers()
  },
)

it('sends each learner only the own time, and takes off only what was sent', async () => {
  const zhou = signIn('teacher+own')
  study(zhou, 15)
  const lin = signIn('learner+own')
  study(lin, 60)
  await upload()
  expect(uploads()).toMatchObject([
    {
      body: {
        data: JSON.stringify([
          {
            courseId: 'c1',
            sectionId: 's1',
            studyTime: 60,
            resourcesTime: 300,
            lessonLocation: 20,
            createTime: 1000,
          },
        ]),
        organizationId: 'dept-sales',
      },
    },
  ])
  expect(selectAllOffcsInfo(lin)).toEqual([])
  expect(selectAllOffcsInfo(zhou)).toMatchObject([{ studyTime: 15 }])
})

it('whoever signs out leaves no time behind that the network has refused', async () => {
  study(signIn('learner+leaves'), 30)
  await useLoginStore().logout({ fromQrScan: 'stay' })
  expect(await takenTimes('learner+leaves')).toEqual([30])
})

it('nobody gets the time of whoever was signed in when its delivery began', async () => {
  const zhou = signIn('teacher+late')
  study(zhou, 15)
  let answer = (): void => undefined
  const until = new Promise<void>((resolve) => (answer = resolve))
  backend().controls.trouble({ path: 'course-section-progress', until, times: 1 })
  const delivery = upload()
  await expect.poll(() => backend().controls.received()).toHaveLength(1)
  signIn('learner+late')
  answer()
  await delivery
  expect(await takenTimes('learner+late')).toEqual([])
  expect(selectAllOffcsInfo(zhou)).toMatchObject([{ studyTime: 15 }])
})

it('what is studied after a delivery goes with the next one', async () => {
  const lin = signIn('learner+open')
  study(lin, 60)
  await upload()
  study(lin, 60, 5000)
  await upload()
  expect(await takenTimes('learner+open')).toEqual([60, 60])
  expect(selectAllOffcsInfo(lin)).toEqual([])
})

it('a flickering network sends nothing twice, and time added meanwhile goes with the next upload', async () => {
  const lin = signIn('learner+flicker')
  study(lin, 30)
  backend().controls.trouble({ path, delay: 100, times: 1 })
  const bothUploads = [upload(), upload()]
  await expect.poll(() => uploads().length).toBe(1)
  study(lin, 10)
  await Promise.all(bothUploads)
  expect(await takenTimes('learner+flicker')).toEqual([30, 10])
})

it('what the backend refuses stays on the phone', async () => {
  const lin = signIn('learner+refused')
  study(lin, 30)
  backend().controls.trouble({ path, status: 500, times: 1 })
  await upload()
  expect(selectAllOffcsInfo(lin)).toMatchObject([{ studyTime: 30 }])
  await upload()
  expect(await takenTimes('learner+refused')).toEqual([30])
})

it('one section that the platform refuses holds up no other, now or later', async () => {
  const lin = signIn('learner+gone')
  const studySection = (id: string, studyTime: number): void => {
    insertOffcsInfo({ id, courseId: 'c1', resourceId: id }, lin)
    addStudyTime({ id, studyTime, createTime: 1000 }, lin)
  }
  // The demo backend refuses what has no section.
  studySection('', 5)
  studySection('s1', 30)
  await upload()
  expect(await takenTimes('learner+gone')).toEqual([30])
  studySection('s2', 40)
  await upload()
  expect(await takenTimes('learner+gone')).toEqual([30, 40])
  expect(selectAllOffcsInfo(lin)).toMatchObject([{ studyTime: 5 }])
})

it('whoever looks for lost time finds in the log what the platform has refused, and what waits', async () => {
  const userId = signIn('learner+lost')
  const commitOf = (kind: 'doc' | 'video'): StudyCommit => {
    const section = { userId, courseId: '', resourceId: kind, kind, placesBefore: [] }
    return { ...section, commit: { logId: kind, studyTime: 3600, accessWay: 1 } }
  }
  const log = vi.spyOn(console, 'warn').mockReturnValue()
  const refused = ['The platform has refused study time.', { reason: { errorCode: 30123 } }]
  backend().controls.trouble({ path: 'doc-progress', status: 400, errorCode: 30123 })
  await expect(deliver(commitOf('doc'))).rejects.toThrow()
  keepCommit(commitOf('doc'))
  await upload()
  expect(log.mock.calls).toMatchObject([refused, refused])

  log.mockClear()
  backend().controls.trouble({ path: 'video-progress', status: 503 })
  keepCommit(commitOf('doc'))
  keepCommit(commitOf('video'))
  await upload()
  expect(log.mock.calls).toMatchObject([
    refused,
    ['Study time waits for the next delivery.', 'Error: Request refused with 503'],
  ])
  expect(commitsOf(userId)).toMatchObject([{ kind: 'video' }])
})

it('a course whose progress can’t be read keeps its time, and holds up no other', async () => {
  const lin = signIn('learner+unread')
  const studyCourse = (courseId: string, studyTime: number): void => {
    insertOffcsInfo({ id: courseId, courseId, resourceId: courseId }, lin)
    addStudyTime({ id: courseId, studyTime, createTime: 1000 }, lin)
  }
  studyCourse('c2', 20)
  studyCourse('c3', 30)
  const studied = async (): Promise<number[]> => (await takenTimes('learner+unread')).filter(Boolean).sort()
  backend().controls.trouble({ path: 'course-section-progress', status: 500, times: 1 })
  await upload()
  expect(await studied()).toHaveLength(1)
  await upload()
  expect(await studied()).toEqual([20, 30])
})

it('where a course’s progress can never be read, its time goes out all the same after a while', async () => {
  study(signIn('learner+never-read'), 30)
  backend().controls.trouble({ path: 'course-section-progress', status: 500 })
  await upload()
  expect(await takenTimes('learner+never-read')).toEqual([])
  for (let tries = 1; tries < 10; tries += 1) await upload()
  expect(await takenTimes('learner+never-read')).toEqual([30])
})

it('after a lost answer the same goes out again, and what follows beside it: each second counts once', async () => {
  const lin = signIn('learner+lost-answer')
  const { logs } = backend().demo.of(createStudyRecords)
  const seconds = (): number[] => logs.filter((log) => log.memberId === lin).map((log) => log.seconds)
  const section = { id: 'fire-safety-1-1', courseId: 'fire-safety', resourceId: 'r1' }
  const studySection = (studyTime: number, createTime: number): void => {
    insertOffcsInfo(section, lin)
    addStudyTime({ id: section.id, studyTime, createTime }, lin)
  }
  await upload() // the section of the sign-in
  backend().controls.received().length = 0
  studySection(120, 1000)
  backend().controls.trouble({ path, cut: 'answer', times: 1 })
  await upload()
  studySection(60, 9000)
  await upload()
  const [lost, repeated, next] = uploads().map(({ body }) => body as { data: string })
  expect(repeated).toEqual(lost)
  expect(JSON.parse(next!.data)).toMatchObject([{ studyTime: 60, createTime: 9000 }])
  expect(seconds()).toEqual([120, 60])
})

it('a full phone makes room for study time', async () => {
  const lin = signIn('learner+full')
  localStorage.setItem('app_store', 'x'.repeat(1000))
  const write = Storage.prototype.setItem
  const isFull = vi.spyOn(Storage.prototype, 'setItem').mockImplementation(function (
    this: Storage,
    key,
    text,
  ) {
    if (this.getItem('app_store')) throw new DOMException('', 'QuotaExceededError')
    write.call(this, key, text)
  })
  study(lin, 60)
  isFull.mockRestore()
  expect(localStorage.getItem('app.common.offcsdao')).toContain('"studyTime":60')
})
