/*
 * Opens sections through the launcher and checks which one runs, what the store remembers and what
 * the learner is told. Most cases set `coursePosId`, let `resume` open that section and then
 * report its end with `goOn`; the others call `open` directly. All share one small course, rebuilt
 * before each test, with a chapter in free order and one whose sections must be done in turn.
 * Toast and message box are mocked, so that their calls can be counted and answers given at once.
 */
import { mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { ownId } from '@/commons/root'
import { askInMessageBox, type BoxAnswer } from '@/commons/messageBox'
import { showToast } from '@/commons/toast'
import { beforeEach, expect, it, vi } from 'vitest'
import { defineComponent, ref } from 'vue'
import type { Chapter } from '@/api/course'
import { keepCommit } from '@/dao/studyCommits'
import { useCourseStore } from '@/store/course/course'
import { useStudyStore } from '@/store/course/study'
import { useSectionLaunch, type SectionLaunch } from './useSectionLaunch'

vi.mock('@/commons/toast', () => ({ showToast: vi.fn() }))
vi.mock('@/commons/messageBox', () => ({ askInMessageBox: vi.fn() }))
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => true }))

/**
 * Has no `finishStatus` on purpose: `goOn` takes whatever isn't 2 for unfinished, so a fresh
 * section that ends leads to the question about a replay.
 */
const section = (id: string) => ({ id, resourceId: `file-${id}`, sectionType: 6, name: id, required: 1 })

beforeEach(() => {
  vi.clearAllMocks()
  localStorage.clear()
  setActivePinia(createPinia())
  const study = useStudyStore()
  // `open` and `goOn` return early without a `courseInfo`, so even the cases that don't look at it
  // need one.
  study.courseInfo = { id: 'course', learnSequence: 0, addType: 1 } as never
  study.courseChapters = [
    { id: 'free', name: '', learnSequence: 0, courseChapterSections: [section('a'), section('b')] },
    { id: 'ordered', name: '', learnSequence: 1, courseChapterSections: [section('c'), section('d')] },
  ] as Chapter[]
})

/**
 * The stage is null, so nothing here ever counts as failed or loading. Opening the running section
 * again is therefore a mere `begin` on no stage, unless a replay is asked for.
 */
function launch(): SectionLaunch {
  let launched!: SectionLaunch
  mount(
    defineComponent({
      setup: () => {
        launched = useSectionLaunch(ref(null), 'learner', { stop: () => undefined })
        return () => null
      },
    }),
  )
  return launched
}

it('a download that is studied on its course page is marked as what it is, once', async () => {
  const study = useStudyStore()
  study.coursePosId = 'b'
  const { running, resume } = launch()
  await resume()
  expect(running.value?.section.id).toBe('b')
  // `activeSection` holds the resource id, `currentSection` the section's own id. `coursePosId` is
  // emptied before anything opens, so a second `resume` would not jump back to "b".
  expect(study).toMatchObject({ activeSection: 'file-b', currentSection: 'b', coursePosId: '' })
})

it('a download whose turn has not come stays closed', async () => {
  const study = useStudyStore()
  study.coursePosId = 'd'
  const { running, resume } = launch()
  await resume()
  // The order is checked before the old section is closed and the new one marked. A refusal thus
  // leaves `running` and `currentSection` as they were.
  expect(running.value).toBeUndefined()
  expect(study.currentSection).toBe('')
  expect(showToast).toHaveBeenCalledOnce()
})

it.each<{ answer: BoxAnswer; opens: string; launches: number }>([
  { answer: 'confirm', opens: 'a', launches: 2 },
  { answer: 'cancel', opens: 'b', launches: 2 },
  { answer: 'closed', opens: 'a', launches: 1 },
])('a film that ended too early, and "$answer": $opens', async ({ answer, opens, launches }) => {
  vi.mocked(askInMessageBox).mockResolvedValue(answer)
  useStudyStore().coursePosId = 'a'
  const { running, resume, goOn } = launch()
  await resume()
  await goOn()
  // `resume` was launch 1. A replay gets a new number although the section is the same, so it
  // counts as launch 2; closing the question opens nothing and leaves it at 1.
  expect(running.value).toMatchObject({ section: { id: opens }, launch: launches })
})

it.each([
  { ended: 'a', thenOpen: 'b', isKept: true, mustWait: false },
  { ended: 'c', thenOpen: 'c', isKept: true, mustWait: true },
  { ended: 'c', thenOpen: 'c', isKept: false, mustWait: true },
])('$ended ends in a lift: nobody is asked or told to watch it again', async (row) => {
  const { ended, thenOpen, isKept, mustWait } = row
  useStudyStore().coursePosId = ended
  const { running, resume, goOn } = launch()
  await resume()
  const commit = { logId: 'log', studyTime: 20, lessonLocation: 20, accessWay: 1 as const }
  const unsent = { userId: ownId(), courseId: 'course', resourceId: `file-${ended}`, kind: 'video' as const }
  // Either sign is enough to leave the outcome open: a kept commit for this resource, or
  // `goOn(false)`. In the third row nothing is kept, and only the argument tells.
  if (isKept) keepCommit({ ...unsent, commit, placesBefore: [] })
  // True means that the next section is locked until the platform knows more: "d" has to wait for
  // "c". "b" is in the free chapter, so it opens at once and the answer is false.
  expect(await goOn(isKept)).toBe(mustWait)
  expect(running.value?.section.id).toBe(thenOpen)
  expect(askInMessageBox).not.toHaveBeenCalled()
  expect(showToast).not.toHaveBeenCalled()
})

it.each([
  { sectionType: 1, finishStatus: 0, reason: '' },
  { sectionType: 1, finishStatus: 1, reason: '\n需打开满30秒才算完成' },
  { sectionType: 9, finishStatus: 1, reason: '' },
  { sectionType: 9, finishStatus: 5, reason: '\n等待批阅：c' },
] as const)(
  'type $sectionType with the status $finishStatus keeps the next one closed:$reason',
  async (row) => {
    const { reason, ...state } = row
    useCourseStore().courseRule = { processRule: {}, courseTime: { courseCompletionRules: '30' } }
    const [, chapter] = useStudyStore().courseChapters
    const [before, section] = chapter!.courseChapterSections
    // "c" comes first in the ordered chapter, so its state decides what is said when "d" is
    // opened. Only status 1 or a section that is awaited adds a reason; status 0 leaves the bare
    // sentence.
    Object.assign(before!, state)
    await launch().open({ chapter: chapter!, section: section! })
    expect(showToast).toHaveBeenLastCalledWith(`请您先完成前一节课程！${reason}`)
  },
)

it.each([
  { percent: '90', reason: '学习时长按实际时间计算，需达到总时长的90%' },
  { percent: undefined, reason: '' },
])(
  'a film that was seen at double speed doesn’t count, for a firm that wants $percent: "$reason"',
  async (row) => {
    const { percent, reason } = row
    useCourseStore().courseRule = { processRule: { VIDEO_PALY_THRESHOLD: percent }, courseTime: {} }
    vi.mocked(askInMessageBox).mockResolvedValue('closed')
    const study = useStudyStore()
    const { open, goOn } = launch()
    const placeOf = (chapter: number, section: number) => {
      const within = study.courseChapters[chapter]!
      return { chapter: within, section: within.courseChapterSections[section]! }
    }
    const saying = (words: string): unknown =>
      expect.objectContaining({ message: words + (reason && `\n${reason}`) })
    await open(placeOf(0, 0))
    await goOn()
    expect(askInMessageBox).toHaveBeenCalledWith(saying('本节课件还未完成学习，是否重新播放'))

    await open(placeOf(1, 1))
    // "c" has no status yet, so the learner can't take it for done, and no reason is given even
    // where the firm has a threshold.
    expect(showToast).toHaveBeenLastCalledWith('请您先完成前一节课程！')
    const before = placeOf(1, 0).section
    before.finishStatus = 1
    await open(placeOf(1, 1))
    expect(showToast).toHaveBeenLastCalledWith(`请您先完成前一节课程！${reason && `\n${reason}`}`)

    // With "c" done, "d" may open. It is the last section, so at its end there is no next one to
    // offer: instead of a question, a toast gives the reason, or nothing if there is none.
    before.finishStatus = 2
    await open(placeOf(1, 1))
    vi.mocked(showToast).mockClear()
    await goOn()
    expect(vi.mocked(showToast).mock.calls).toEqual(reason ? [[reason]] : [])
  },
)
