import { expect, it } from 'vitest'
import { useHomeStore } from '@/store/home/home'
import { useLoginStore } from '@/store/account/login'
import { setGlobal } from '@/commons/root'
import type { Member } from '@/api/settings'
import { createStudyRecords } from '../../demo/backend/areas/course/studyRecords'
import { useDemoBackend } from '../../tests/demoBackend'
import { addStudyTime, holdOffcsInfo, insertOffcsInfo, selectAllOffcsInfo } from './offlineCourses'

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

const study = (userId: string, studyTime: number, createTime = 1000): void =>
  addStudyTime({ id: 's1', studyTime, createTime, lessonLocation: 20, resourceTotalTime: 300 }, userId)

const upload = (): Promise<void> => useHomeStore().uploadOfflineInfo()

/** The seconds that the backend has accepted, batch by batch. */
async function takenTimes(account: string): Promise<number[]> {
  const answer = await fetch(`/demo-backend/offline-study?account=${encodeURIComponent(account)}`)
  return ((await answer.json()) as { studyTime: number }[]).map(({ studyTime }) => studyTime)
}

it('sends each learner only the own time, and takes off only what was sent', async () => {
  const zhou = signIn('teacher+own')
  study(zhou, 15)
  const lin = signIn('learner+own')
  study(lin, 60)
  await upload()
  expect(backend().controls.received()).toMatchObject([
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

it('a section that is still open goes on counting after its time was sent', async () => {
  const lin = signIn('learner+open')
  const close = holdOffcsInfo({ id: 's1' }, lin)
  study(lin, 60)
  await upload()
  expect(selectAllOffcsInfo(lin)).toMatchObject([{ studyTime: 0, createTime: 0 }])
  study(lin, 60, 5000)
  expect(selectAllOffcsInfo(lin)).toMatchObject([{ studyTime: 60, createTime: 5000 }])
  close()
  await upload()
  expect(await takenTimes('learner+open')).toEqual([60, 60])
  expect(selectAllOffcsInfo(lin)).toEqual([])
})

it('a flickering network sends nothing twice, and time added meanwhile goes with the next upload', async () => {
  const lin = signIn('learner+flicker')
  study(lin, 30)
  backend().controls.trouble({ path, delay: 100, times: 1 })
  const uploads = [upload(), upload()]
  await expect.poll(() => backend().controls.received().length).toBe(1)
  study(lin, 10)
  await Promise.all(uploads)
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

it('a record whose answer is lost is known again, and what follows counts beside it', async () => {
  const lin = signIn('learner+lost-answer')
  const { logs } = backend().demo.of(createStudyRecords)
  const seconds = (): number[] => logs.filter((log) => log.memberId === lin).map((log) => log.seconds)
  const section = { id: 'fire-safety-1-1', courseId: 'fire-safety', resourceId: 'r1' }
  insertOffcsInfo(section, lin)
  addStudyTime({ id: section.id, studyTime: 120, createTime: 1000 }, lin)
  backend().controls.trouble({ path, cut: 'answer', times: 1 })
  await upload()
  addStudyTime({ id: section.id, studyTime: 10, createTime: 9000 }, lin)

  backend().controls.trouble({ path, delay: 100, times: 1 })
  const uploading = upload()
  await expect.poll(() => backend().controls.received().length).toBe(2)
  addStudyTime({ id: section.id, studyTime: 5, createTime: 9000 }, lin)
  await uploading
  expect(seconds()).toEqual([130])
  await upload()
  expect(seconds()).toEqual([130, 5])
})
