import { beforeEach, expect, it, vi } from 'vitest'
import type { CourseRow } from '@/api/course'
import { isMasked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen } from '@/commons/navigation/screens'
import { createStudyRecords } from '../../../demo/backend/areas/course/studyRecords'
import { showPageOnTop } from '@/components/outsidePage/showPageOnTop'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useLoginStore } from '../account/login'
import { useCourseStore } from './course'
import { useStudyStore } from './study'
import { StudyRecorder } from './studyRecorder'

vi.mock('@/commons/navigation/screens', async (load) => ({
  ...(await load<object>()),
  openScreen: vi.fn(() => Promise.resolve()),
  prepareScreen: vi.fn(),
}))
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => isHere }))
vi.mock('@/components/outsidePage/showPageOnTop', () => ({ showPageOnTop: vi.fn(() => Promise.resolve()) }))
vi.mock('@/commons/messageBox', () => ({ showMessageBox: vi.fn(() => Promise.resolve(true)) }))

const { backend } = useDemoBackend()
let testNumber = 0
let isHere: boolean

beforeEach(() => {
  isHere = true
  vi.clearAllMocks()
  const { company, sessions } = backend().demo
  const member = company.findMember(`learner+study${(testNumber += 1)}`)!
  useLoginStore().authorization = `Bearer__${sessions.open(member)}`
})

const registrations = (): unknown[] =>
  backend()
    .controls.received()
    .filter(({ url }) => url.endsWith('/course-register'))
    .map(({ body }) => (body as { courseId: string }).courseId)

it('a course opens with its sections, the rule and the place that the learner came from', async () => {
  const study = useStudyStore()
  await study.validateCourseInfo({ courseId: 'fire-safety', entrance: 4 })
  expect(study.courseInfo).toMatchObject({ name: '消防安全入门', releaseOrg: 'Orvane学堂' })
  expect(study.courseSections).toHaveLength(6)
  expect(useCourseStore().commitSeconds).toBe(60)
  expect(openScreen).toHaveBeenCalledExactlyOnceWith(
    'course-detail-index',
    { id: 'fire-safety' },
    { query: { entrance: 4 } },
  )
  expect(registrations()).toEqual([])
})

it('a course whose id comes as a number is the one that its page asks for, and that its study registers for', async () => {
  const [id, sectionType] = [7, 2]
  const courseChapters = [{ id, courseChapterSections: [{ id, resourceId: id, sectionType, courseId: id }] }]
  backend().controls.trouble({
    path: '/info/7',
    body: JSON.stringify({ id, name: '消防安全入门', courseChapters }),
  })
  const study = useStudyStore()
  await study.getCourseInfo({ courseId: '7' })
  expect(study.courseInfo?.id).toBe('7')
  const recorder = new StudyRecorder(study.courseSections[0]!)
  await expect.poll(registrations).toEqual(['7'])
  await recorder.end()
  study.forgetCourse(id as never)
  expect(study.courseInfo).toBeNull()
})

it('a course begins with the section that was tapped last', async () => {
  const study = useStudyStore()
  const open = (sectionId: string): Promise<boolean> =>
    study.validateCourseInfo({ courseId: 'fire-safety', sectionId })
  await Promise.all([open('fire-safety-1-1'), open('fire-safety-1-2')])
  expect(openScreen).toHaveBeenCalledOnce()
  expect(study.coursePosId).toBe('fire-safety-1-2')
})

it.each([
  { courseId: 'old-system', message: '该内容已不存在或已下架' },
  { courseId: 'finance-system', message: '请在学习平台的电脑版网站打开' },
])('$courseId stays closed, with a word why', async ({ courseId, message }) => {
  await useStudyStore().validateCourseInfo({ courseId })
  expect(showMessageBox).toHaveBeenCalledExactlyOnceWith({ message })
  expect(openScreen).not.toHaveBeenCalled()
  expect(isMasked.value).toBe(false)
})

it.each(['the course', 'a refusal'])(
  'whoever has left before %s came stays where they are',
  async (answer) => {
    if (answer === 'a refusal') backend().controls.trouble({ path: '/info/fire-safety', errorCode: 900005 })
    const opening = useStudyStore().validateCourseInfo({ courseId: 'fire-safety' })
    isHere = false
    await opening
    expect(openScreen).not.toHaveBeenCalled()
    expect(showMessageBox).not.toHaveBeenCalled()
    expect(isMasked.value).toBe(false)
  },
)

it('a course whose progress is refused does not open half', async () => {
  backend().controls.trouble({ path: 'course-section-progress', errorCode: 3 })
  await useStudyStore().validateCourseInfo({ courseId: 'fire-safety' })
  expect(openScreen).not.toHaveBeenCalled()
  await expect.poll(() => document.body.textContent).toContain('该资源已不存在')
})

it.each(['course-section-progress', 'course-register'])(
  'a course that does not open, for %s fails, leaves the page of another one as it is',
  async (path) => {
    const study = useStudyStore()
    await study.getCourseInfo({ courseId: 'fire-safety' })
    backend().controls.trouble({ path, errorCode: 3 })
    await study.validateCourseInfo({ courseId: 'customer-talk', type: '6' })
    expect(study.courseInfo?.id).toBe('fire-safety')
    expect(study.courseSections[0]?.name).toBe('灭火器的使用')
    expect(study.courseContainer).toEqual({})
  },
)

it.each(['fails', 'takes long'])('a course opens though its rule %s', async (mishap) => {
  let release = (): void => undefined
  const until = mishap === 'takes long' ? new Promise<void>((resolve) => (release = resolve)) : undefined
  backend().controls.trouble({ path: 'rule-config/key', status: 500, until })
  await useStudyStore().validateCourseInfo({ courseId: 'fire-safety' })
  release()
  expect(openScreen).toHaveBeenCalledOnce()
  expect(useCourseStore().commitSeconds).toBe(60)
})

it('a course on another site opens there', async () => {
  await useStudyStore().validateCourseInfo({ courseId: 'partner-lecture' })
  expect(registrations()).toEqual(['partner-lecture'])
  const address = expect.stringMatching(/^http.*partner-lecture$/)
  expect(showPageOnTop).toHaveBeenCalledExactlyOnceWith(expect.objectContaining({ address }))
})

it('each course is registered for itself, with its first study', async () => {
  const study = useStudyStore()
  await study.getCourseInfo({ courseId: 'fire-safety' })
  expect(useCourseStore().isRegisterCourse).toBe(false)
  useCourseStore().courseList = [{ id: 'fire-safety', finishStatus: 0 } as CourseRow]
  await study.registerStudy()
  await study.registerStudy()
  expect(registrations()).toEqual(['fire-safety'])
  expect(useCourseStore().courseList[0]?.finishStatus).toBe(1)

  await study.getCourseInfo({ courseId: 'first-week' })
  expect(useCourseStore().isRegisterCourse).toBe(false)
  await study.getCourseInfo({ courseId: 'fire-safety' })
  expect(useCourseStore().isRegisterCourse).toBe(true)
})

it('a course that is finished says so in the list that the learner comes back to', async () => {
  const study = useStudyStore()
  useCourseStore().courseList = [{ id: 'short-2', finishStatus: 0 } as CourseRow]
  await study.getCourseInfo({ courseId: 'short-2' })
  await study.registerStudy()
  const member = backend().demo.company.findMember(`learner+study${testNumber}`)!
  backend().demo.of(createStudyRecords).setStatus(member.id, study.courseSections[0]!.resourceId, 2)
  // At first, the platform answers from an older copy.
  const older = JSON.stringify([{ courseId: 'short-2', finishStatus: 1 }])
  backend().controls.trouble({ path: 'course-info-progress', body: older, times: 1 })
  await study.updateCourseProgress()
  await expect.poll(() => useCourseStore().courseList[0]?.finishStatus, { timeout: 20_000 }).toBe(2)
})

it('a course of a class counts as registered; a preview registers nobody', async () => {
  const study = useStudyStore()
  await study.getCourseInfo({ courseId: 'first-week', type: '5', isRequired: true })
  expect(useCourseStore().isRegisterCourse).toBe(true)
  expect(registrations()).toEqual(['first-week'])
  await study.getCourseInfo({ courseId: 'fire-safety', type: '5', isPreview: true })
  expect(useCourseStore().isRegisterCourse).toBe(false)
  expect(registrations()).toEqual(['first-week'])
})

it.each(['/info/fire-safety', 'course-section-progress', 'exam/front/find-by-ids'])(
  'a late answer of %s leaves the next course alone',
  async (path) => {
    backend().controls.trouble({ path, delay: 200, times: 1 })
    const study = useStudyStore()
    const late = study.getCourseInfo({ courseId: path.includes('exam') ? 'first-week' : 'fire-safety' })
    await new Promise((resolve) => setTimeout(resolve, 60))
    await study.getCourseInfo({ courseId: 'customer-talk' })
    await late
    await new Promise((resolve) => setTimeout(resolve, 220))
    expect(study.courseInfo?.id).toBe('customer-talk')
    expect(study.courseSections[0]).toMatchObject({ name: '一次成功的接待' })
  },
)
