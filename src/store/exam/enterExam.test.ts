import type { VNode } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { fetchUserRecord, hasAttemptLeft, mayRepeat } from '@/api/exam'
import type { askInMessageBox } from '@/commons/messageBox'
import { currentRoute } from '@/commons/navigation/history'
import { openScreen } from '@/commons/navigation/screens'
import { root } from '@/commons/root'
import { readJson, readText } from '@/commons/storage'
import { useDemoBackend } from '../../../tests/demoBackend'
import { createAttempts } from '../../../demo/backend/areas/exam/attempts'
import type { DemoMember } from '../../../demo/backend/company'
import { entryButtons } from './entryPrompt'
import { getUserStatusOfExam } from './entryStatus'
import { useExamStore } from './exam'
import { notePaper } from './leftPapers'

vi.mock('@/commons/navigation/screens', async (load) => ({
  ...(await load<object>()),
  openScreen: vi.fn(() => Promise.resolve()),
  prepareScreen: vi.fn(),
}))
vi.mock('@/commons/navigation/history', async (load) => ({
  ...(await load<object>()),
  currentRoute: vi.fn(() => ({ name: 'course-detail-index', params: {} })),
}))
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => isHere }))
vi.mock('@/pages/exam/popups', () => ({ mountPopups: vi.fn() }))
const ask = vi.hoisted(() => vi.fn<typeof askInMessageBox>())
vi.mock('@/commons/messageBox', () => ({
  askInMessageBox: ask,
  showMessageBox: async (box: Parameters<typeof ask>[0]) => (await ask(box)) === 'confirm',
  closeMessageBox: vi.fn(),
}))

const { backend, signInColleague } = useDemoBackend()
let learner: DemoMember
let isHere: boolean

beforeEach(() => {
  vi.clearAllMocks()
  learner = signInColleague()
  isHere = true
})

const paper = (id: string): object => expect.objectContaining({ type: 'answer-paper', id })
const result = (id: string): object => expect.objectContaining({ type: 'score-detail', id })
const backKey = 'the back key'

it.each([
  { id: 'exam-safety', says: '30分钟', button: '开始考试', opens: paper('exam-safety') },
  { id: 'exam-safety', says: '30分钟', button: '下次再考', opens: undefined },
  { id: 'exam-entry-1', says: '', button: '我要报名', opens: undefined },
  { id: 'exam-entry-2', says: '正在审核中', button: '我知道了', opens: undefined },
  { id: 'exam-entry-4', says: '未开始', button: '确认', opens: undefined },
  { id: 'exam-entry-6', says: '收银操作考试（可重考）', button: '重新考试', opens: paper('exam-entry-6') },
  { id: 'exam-entry-7', says: '', button: '取消', opens: undefined },
  { id: 'exam-entry-14', says: '', button: '继续考试', opens: paper('exam-entry-14') },
  { id: 'exam-entry-14', says: '', button: '我知道了', opens: undefined },
  { id: 'exam-entry-6', says: '', button: backKey, opens: undefined },
  { id: 'exam-entry-14', says: '', button: backKey, opens: undefined },
  { id: 'exam-entry-18', says: '被重置了', button: '我知道了', opens: undefined },
  { id: 'exam-entry-28', says: '正在同步', button: '确认', opens: undefined },
  { id: 'exam-entry-pc', says: '请在学习平台的电脑版网站打开', button: undefined, opens: undefined },
])('$id: a tap on "$button" opens $opens', async ({ id, says, button, opens }) => {
  ask.mockImplementation(async ({ confirmText, cancelText }) => {
    if (button === backKey) return 'closed'
    expect([confirmText, cancelText]).toContain(button)
    return confirmText === button ? 'confirm' : 'cancel'
  })
  await useExamStore().before_exam({ id })
  expect(ask.mock.calls[0]![0].message).toContain(says)
  expect(vi.mocked(openScreen).mock.calls).toEqual(opens ? [['activity-exam', opens]] : [])
})

it.each([
  { id: 'exam-safety', buttons: ['开始考试'] },
  { id: 'exam-entry-1', buttons: ['我要报名'] },
  { id: 'exam-entry-3', buttons: ['取消报名'] },
  { id: 'exam-entry-4', buttons: [] },
  { id: 'exam-entry-6', buttons: ['重新考试', '查看详情'] },
  { id: 'exam-entry-6', rules: { paperViewRule: 3 }, buttons: ['重新考试'] },
  { id: 'exam-entry-14', buttons: ['继续考试'] },
  // The list of attempts leads to the details.
  { id: 'exam-entry-23', buttons: ['重新考试'] },
  { id: 'exam-entry-24', buttons: [] },
])('the page of $id with $rules offers $buttons', async ({ id, rules, buttons }) => {
  const exam = { ...(await fetchUserRecord(id)), ...rules }
  const offered = entryButtons(exam, getUserStatusOfExam(exam))
  expect(offered.map(({ text }) => text)).toEqual(buttons)
})

it.each([
  { who: 'has sat an exam several times', id: 'exam-entry-24' },
  { who: 'may never see the paper of their only attempt', id: 'exam-entry-8', paperViewRule: 3 },
])('who $who finds the attempts from its prompt', async ({ id, paperViewRule }) => {
  if (paperViewRule) backend().demo.of(createAttempts).findExam(id).paperViewRule = paperViewRule
  ask.mockImplementation(async ({ message }) => {
    const [, link] = (message as () => VNode[])()
    link!.props!.onClick()
    return 'closed'
  })
  await useExamStore().before_exam({ id })
  await vi.waitFor(() => expect(useExamStore().examRecordsOf).toMatchObject({ id }))
})

it('a retake begins with an empty paper, and leaves other exams’ answers alone', async () => {
  const attempts = backend().demo.of(createAttempts)
  const [last] = attempts.of(learner, attempts.findExam('exam-entry-6'))
  localStorage.setItem('answer_records', JSON.stringify({ examRecordId: last!.id, records: [] }))
  localStorage.setItem('increment_answers', JSON.stringify({ a: { sid: last!.id }, b: { sid: 'other' } }))
  ask.mockResolvedValue('cancel')
  await useExamStore().before_exam({ id: 'exam-entry-6' })
  expect(readText('answer_records')).toBe('')
  expect(readText('increment_answers')).toBe('{"b":{"sid":"other"}}')
})

it('what the last attempt never got is told before a retake, also where nobody can look it up', async () => {
  const attempts = backend().demo.of(createAttempts)
  const [last] = attempts.of(learner, attempts.findExam('exam-entry-6'))
  root.global.currentUser = learner
  notePaper(last!.id, { examId: 'exam-entry-6', questions: { of: 5, answered: 5 } })
  localStorage.setItem('increment_answers', JSON.stringify({ a: { sid: last!.id, questionId: 'a' } }))
  backend().controls.trouble({ path: 'score-detail', status: 502 })
  ask.mockResolvedValue('cancel')
  await useExamStore().before_exam({ id: 'exam-entry-6' })
  const told = ask.mock.calls.map(([{ message }]) => message)
  expect(told).toContainEqual(expect.stringContaining('1个答案没能及时上传，可能未计入成绩'))
})

it.each([
  { of: 'its own', sourceType: 1 },
  { of: 'a course', sourceType: 2 },
  { of: 'one without a time window', sourceType: 1, window: { startTime: undefined, endTime: undefined } },
])('a hand-in of which nobody has heard is settled before a retake, which it would end: $of', async (row) => {
  const attempts = backend().demo.of(createAttempts)
  const exam = attempts.findExam('exam-entry-6')
  const [last] = attempts.of(learner, exam)
  root.global.currentUser = learner
  const sent = {
    ...({ recordId: last!.id, reason: 'learner', time: 1, until: 0 } as const),
    ...{ isSubjective: false, lostPhotos: 0 },
  }
  notePaper(last!.id, { examId: exam.id, questions: { of: 5, answered: 5 }, owes: 'learner', sent })
  // Another exam has all the time in the world.
  notePaper('other', { examId: 'exam-safety', questions: { of: 5, answered: 5 }, owes: 'timeUp' })
  let end = (): void => undefined
  const until = new Promise<void>((resolve) => (end = resolve))
  backend().controls.trouble({ path: 'user-record/exam-safety', until })
  ask.mockResolvedValue(row.window ? 'confirm' : 'cancel')
  const { sourceType, startTime, endTime } = exam
  Object.assign(exam, { sourceType: row.sourceType, ...row.window })
  await useExamStore().before_exam({ id: exam.id, isImmediate: true })
  Object.assign(exam, { sourceType, startTime, endTime })
  expect(openScreen).toHaveBeenLastCalledWith('activity-exam', paper(exam.id))
  expect(Object.keys(readJson('app.exam.openPapers')!)).toEqual(['other'])
  end()
})

it('who was given an exam anew by a reset sits it from their exams, though no attempt was left', async () => {
  const attempts = backend().demo.of(createAttempts)
  const exam = attempts.findExam('exam-entry-7')
  Object.assign(attempts.of(learner, exam).at(-1)!, { isReset: true, status: 1 })
  vi.mocked(currentRoute).mockReturnValueOnce({ name: 'profile-myexam' } as ReturnType<typeof currentRoute>)
  await useExamStore().before_exam({ id: exam.id, isImmediate: true })
  expect(openScreen).toHaveBeenLastCalledWith('activity-exam', paper(exam.id))
  expect([await hasAttemptLeft(exam.id), await mayRepeat(exam.id)]).toEqual([true, true])
  expect(attempts.enter(learner, exam).isReset).toBeUndefined()
})

it('from the home page an exam opens its information page', async () => {
  vi.mocked(currentRoute).mockReturnValueOnce({ name: 'home-index' } as ReturnType<typeof currentRoute>)
  await useExamStore().before_exam({ id: 'exam-safety' })
  expect(openScreen).toHaveBeenCalledExactlyOnceWith('activity-basic-exam', { id: 'exam-safety' })
})

it('who has gone back meanwhile is led into no exam', async () => {
  backend().controls.trouble({ path: 'user-record', delay: 50, times: 1 })
  const entering = useExamStore().before_exam({ id: 'exam-safety', toBasic: true })
  await vi.waitFor(() => expect(backend().controls.received()).not.toEqual([]))
  isHere = false
  await entering
  expect(openScreen).not.toHaveBeenCalled()
})

it('an exam of a course asks for its codes, too, and shows the result when no attempt is left', async () => {
  const { findExam } = backend().demo.of(createAttempts)
  const protectedExam = findExam('exam-guarded')
  const usedUp = findExam('exam-entry-7')
  protectedExam.sourceType = usedUp.sourceType = 2
  const exam = useExamStore()
  await exam.before_exam({ id: protectedExam.id, sectionId: 'section' })
  await vi.waitFor(() => expect(exam.examPwdPopupVisible).toBe(true))
  expect(openScreen).not.toHaveBeenCalled()
  await exam.examPwdResult!.open()
  expect(openScreen).toHaveBeenLastCalledWith('activity-exam', paper(protectedExam.id))
  expect(readText('_exam_section_id', 'sessionStorage')).toBe('section')

  await exam.before_exam({ id: usedUp.id })
  expect(openScreen).toHaveBeenLastCalledWith('activity-exam', result(usedUp.id))
  protectedExam.sourceType = usedUp.sourceType = 1
})

it('who has sat an exam of a course finds the attempts, and from there the way into another one', async () => {
  const exam = backend().demo.of(createAttempts).findExam('exam-entry-6')
  exam.sourceType = 2
  const store = useExamStore()
  await store.before_exam({ id: exam.id, sectionId: 'section' })
  await vi.waitFor(() => expect(store.examRecordsOf).toMatchObject({ id: exam.id, sectionId: 'section' }))
  expect(openScreen).not.toHaveBeenCalled()
  await store.before_exam({ id: exam.id, isImmediate: true })
  expect(openScreen).toHaveBeenLastCalledWith('activity-exam', paper(exam.id))
  exam.sourceType = 1
})

it("an exam's id from a link leads to no other endpoint", async () => {
  await fetchUserRecord('../../../../human/face/empty-face').catch(() => undefined)
  expect(
    backend()
      .controls.received()
      .map(({ url }) => url),
  ).toEqual(['/api/v1/exam/exam/front/user-record/..%2F..%2F..%2F..%2Fhuman%2Fface%2Fempty-face'])
})
