import { expect, it } from 'vitest'
import type { SubjectFilter, SubjectRow } from '@/api/path'
import { arrivals } from '@/commons/arrivals'
import { root } from '@/commons/root'
import { useLoginStore } from '@/store/account/login'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useSubjectStore } from './subject'

const { backend, signInColleague } = useDemoBackend()

it('a return from an item changes its mark, and no other record', async () => {
  const member = signInColleague()
  const subject = useSubjectStore()
  await subject.getSubjectInfoDetail('subject-newcomer')
  const [first, second, , survey, nextCourse] = subject.subjectItems
  expect(subject.locks.get(survey!.id)?.first.name).toBe(first!.name)

  await subject.finishByOpening(first!)
  expect(subject.nextItem).toBe(second)

  backend().demo.commands.get('finishPathItem')!.does({ account: member.name, item: second!.id })
  // While a whole firm sits an exam, nobody knows when its service answers.
  backend().controls.trouble({ path: 'exam/front/find-by-ids', until: new Promise(() => undefined) })
  await subject.updateSubjectChapters()
  expect(subject.subjectItems[1]).toBe(second)
  expect(second!.progress.finishStatus).toBe(2)
  // The survey is a part of that course, too.
  expect(subject.nextItem).toBe(nextCourse)
})

it('an exam’s score comes with its mark, and what is done is passed by, also where codes come as text', async () => {
  signInColleague()
  const items = [
    { id: '0', resourceId: 'fire-safety', sectionType: '10', progress: { finishStatus: '2' } },
    { id: '1', resourceId: 'exam-of-path', sectionType: '9' },
  ]
  const body = JSON.stringify([{ id: '1', courseChapterSections: items }])
  backend().controls.trouble({ path: 'subject/chapter-progress', body })
  const subject = useSubjectStore()
  await subject.getSubjectInfoDetail('subject-newcomer')
  const askedForExams = (): number =>
    backend()
      .controls.received()
      .filter(({ url }) => url.includes('exam/front/find-by-ids')).length
  await expect.poll(askedForExams).toBe(1)
  await subject.updateSubjectChapters()
  await expect.poll(askedForExams).toBe(2)
  expect(subject.nextItem).toMatchObject({ id: '1' })
})

it.each([
  { body: '{"result":"success"}', isRegistered: true },
  { body: 'success', isRegistered: true },
  { body: '{"result":"fail"}', isRegistered: false },
  { body: 'fail', isRegistered: false },
])('a platform that answers $body has registered the learner for a path: $isRegistered', async (answer) => {
  signInColleague()
  const subject = useSubjectStore()
  await subject.getSubjectInfoDetail('subject-service')
  backend().controls.trouble({ path: 'subject-register', body: answer.body })
  expect(await subject.newRegisterSubject()).toBe(answer.isRegistered)
})

it('an opened link that nobody heard of waits for its own learner', async () => {
  const learner = signInColleague()
  root.global.currentUser = learner
  const subject = useSubjectStore()
  await subject.getSubjectInfoDetail('subject-newcomer')
  backend().controls.trouble({ path: 'url-progress', status: 500, times: 1 })
  await subject.finishByOpening(subject.subjectItems[0]!)
  const own = useLoginStore().authorization

  const next = signInColleague()
  root.global.currentUser = next
  await subject.getSubjectInfoDetail('subject-newcomer')
  expect(subject.subjectItems[0]!.progress.finishStatus).not.toBe(2)

  root.global.currentUser = learner
  useLoginStore().authorization = own
  await subject.getSubjectInfoDetail('subject-newcomer')
  expect(subject.subjectItems[0]!.progress.finishStatus).toBe(2)
})

it('a path doesn’t wait for what the platform is slow to hear, and its marks are read again then', async () => {
  root.global.currentUser = signInColleague()
  const subject = useSubjectStore()
  await subject.getSubjectInfoDetail('subject-newcomer')
  let answer = (): void => undefined
  const until = new Promise<void>((resolve) => (answer = resolve))
  backend().controls.trouble({ path: 'url-progress', until })
  void subject.finishByOpening(subject.subjectItems[0]!)
  await subject.getSubjectInfoDetail('subject-newcomer')
  expect(subject.subjectItems[0]!.progress.finishStatus).not.toBe(2)

  const before = arrivals.value
  answer()
  await expect.poll(() => arrivals.value).toBeGreaterThan(before)
  await subject.updateSubjectChapters()
  expect(subject.subjectItems[0]!.progress.finishStatus).toBe(2)
})

it('a path that is opened later wins over a late answer', async () => {
  signInColleague()
  backend().controls.trouble({ path: 'subject-info/subject-newcomer', delay: 200 })
  const subject = useSubjectStore()
  const slow = subject.getSubjectInfoDetail('subject-newcomer')
  await subject.getSubjectInfoDetail('subject-service')
  await slow
  expect(subject.subjectInfo?.id).toBe('subject-service')
  expect(subject.subjectItems[0]!.id).toContain('subject-service')
})

it('three hundred courses are asked about in three lots', async () => {
  signInColleague()
  const own = useLoginStore().authorization
  await useSubjectStore().getSubjectInfoDetail('subject-all-year')
  // Those of the test before may still be coming in.
  const lookUps = (): unknown[] =>
    backend()
      .controls.received()
      .filter(
        ({ url, authorization }) => url.includes('course-info/front/find-by-ids') && authorization === own,
      )
  await expect.poll(lookUps).toHaveLength(3)
})

it('a list that is read again shows the known marks until the new ones come', async () => {
  signInColleague()
  const subject = useSubjectStore()
  const read = async (): Promise<SubjectRow[]> =>
    (await subject.getSubjectList({ page: 1, pageSize: 20 } as SubjectFilter)).items
  const marksOf = (rows: SubjectRow[]): unknown[] => rows.map(({ finishStatus }) => finishStatus)
  subject.subjectList = await read()
  await expect.poll(() => marksOf(subject.subjectList)).not.toContain(undefined)
  expect(marksOf(await read())).toEqual(marksOf(subject.subjectList))
})
