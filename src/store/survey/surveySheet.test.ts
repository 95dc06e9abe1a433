/*
 * These tests run SurveySheet and the research store against the demo backend and check both what
 * the sheet holds and which requests the platform got. signIn comes first in each, as it sets the
 * current user. Failures are injected for one request at a time, so a retry meets a working
 * platform. Answers pass from one sheet to the next through browser storage, which is how leaving
 * and reloading are played out.
 */
import { expect, it, vi } from 'vitest'
import { openScreen } from '@/commons/navigation/screens'
import { root } from '@/commons/root'
import type { DemoMember } from '../../../demo/backend/company'
import { createSurveyRecords } from '../../../demo/backend/areas/survey/surveyRecords'
import { startApp, useDemoBackend } from '../../../tests/demoBackend'
import { useLoginStore } from '../account/login'
import { useResearchStore } from './research'
import { SurveySheet } from './surveySheet'

// With openScreen replaced, a test can read from its last call which screen parameters the store
// chose.
vi.mock('@/commons/navigation/screens', () => ({ openScreen: vi.fn() }))
vi.mock('@/commons/navigation/history', () => ({ goBack: vi.fn(), presentVisit: vi.fn() }))
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => true }))

const { backend, signInColleague } = useDemoBackend()

const survey = { type: 'detail', id: 'survey-first-week', businessId: '0' }

function signIn(): DemoMember {
  return (root.global.currentUser = signInColleague())
}

/**
 * Answers the first question and the first matrix row of the third, and leaves the rest open. That
 * is enough to hand in, because submit doesn't call problem() itself.
 */
async function answered(visit = survey): Promise<SurveySheet> {
  const sheet = new SurveySheet(visit)
  const { questions } = await sheet.open()
  sheet.answer(questions[0]!, { answer: '1' })
  sheet.answer(questions[2]!.subs[0]!, { answer: '2' })
  return sheet
}

/** The bodies of the requests that the platform got there. */
const received = (path: string): Record<string, string>[] =>
  backend()
    .controls.received()
    .filter(({ url }) => url.includes(path))
    .map(({ body }) => body as Record<string, string>)

it('a failed submission keeps every answer for the next try', async () => {
  signIn()
  // Only the first request fails. The backend lists both, so their bodies can be compared: send
  // builds each anew from the papers, which a failure leaves untouched.
  backend().controls.trouble({ path: 'submit', status: 500, times: 1 })
  const sheet = await answered({ ...survey, businessId: 'fire-safety' })
  await expect(sheet.submit()).rejects.toThrow()
  expect(await sheet.submit()).toBe('record-survey-first-week-own')
  const [first, second] = received('submit')
  expect(second).toEqual(first)
  expect(first).toMatchObject({ businessId: 'fire-safety' })
})

it('a submission counts, though its answer was lost, and is sent once', async () => {
  signIn()
  // The submission arrives but its reply is lost. The sheet then fetches the paper, finds it
  // answered with the same words, and counts it as sent.
  backend().controls.trouble({ path: 'submit', cut: 'answer', times: 1 })
  const sheet = await answered()
  await sheet.submit()
  expect(sheet.state).toMatchObject({ isSubmitted: true, missesChanges: false })
  expect(received('submit')).toHaveLength(1)
})

it('who has just answered reads their answers, though the platform reads from an older copy', async () => {
  const learner = signIn()
  const sheet = await answered()
  const recordId = await sheet.submit()
  const entry = backend().demo.of(createSurveyRecords).find(learner, recordId!)!
  // The platform's record is set back to unanswered, so the answers expected below must come from
  // what the app itself still knows of the submission.
  Object.assign(entry, { status: 0, answers: undefined })

  await useResearchStore().before_research({ id: survey.id })
  const opened = { type: 'answer', id: recordId, businessId: '0' }
  expect(vi.mocked(openScreen).mock.lastCall?.[1]).toMatchObject(opened)
  const { questions } = await new SurveySheet({ ...opened, id: recordId! }).open()
  expect(questions[0]!.answer).toBe('1')
  expect(questions[2]!.subs[0]!.answer).toBe('2')
})

it('what was changed after a submission that had arrived unheard is no part of it, and the learner hears so', async () => {
  signIn()
  backend().controls.trouble({ path: 'submit', cut: 'answer', times: 1 })
  const sheet = await answered()
  // The check whether the submission arrived fails as well, so submit has to reject with the
  // outcome unknown. The next try finds the first question stored as "1" while the sheet now says
  // "0", hence missesChanges.
  backend().controls.trouble({ path: 'research-detail', cut: true, times: 1 })
  await expect(sheet.submit()).rejects.toThrow()
  sheet.answer(sheet.papers.get('')!.questions[0]!, { answer: '0' })
  await sheet.submit()
  expect(received('submit')).toHaveLength(1)
  expect(sheet.state.missesChanges).toBe(true)
})

it('answers wait on the phone for their own learner until they are handed in', async () => {
  signIn()
  const learner = root.global.currentUser
  await answered()
  // Another colleague on the same phone must find the paper empty; the first learner's answers
  // come back once that user is current again.
  signIn()
  expect((await new SurveySheet(survey).open()).questions[0]!.answer).toBe('')

  root.global.currentUser = learner
  const sheet = new SurveySheet(survey)
  const { questions } = await sheet.open()
  expect(questions[0]!.answer).toBe('1')
  expect(questions[2]!.subs[0]!.answer).toBe('2')
  await sheet.submit()
  expect(localStorage.getItem('survey_answers')).toBe('{}')
})

it('three lecturers are evaluated together, also after a reload in the middle', async () => {
  signIn()
  // This stores the lecturers under the paper and class. Without it lecturersOf would return an
  // empty list, and the sheet would evaluate nobody.
  await useResearchStore().before_research({ id: 'survey-lecturers', businessId: 'class-lead' })
  const newSheet = (): SurveySheet => {
    const [id, businessId] = ['survey-lecturers', 'class-lead']
    const lecturers = useResearchStore().lecturersOf(id, businessId)
    return new SurveySheet({ type: 'detail', id, businessId, lecturers })
  }
  const sheet = async (lecturerId: string): Promise<SurveySheet> => {
    const sheet = newSheet()
    for (const question of (await sheet.open(lecturerId)).questions) sheet.answer(question, { answer: '1' })
    return sheet
  }
  // The open paper has no gaps, and the two unopened ones count with its three questions each: 0 +
  // 2 × 3 = 6.
  expect((await sheet('lecturer-member-teacher')).unansweredCount()).toBe(6)

  const { authorization } = useLoginStore()
  // Starting the app again stands for the reload, so the authorization is carried over by hand.
  startApp()
  useLoginStore().authorization = authorization
  const after = await sheet('lecturer-member-manager')
  // Opening the manager's paper also opens the teacher's in the background, since its answers are
  // on the phone. Until that is done the count is 6; afterwards one unopened paper is left, which
  // gives 3.
  await vi.waitFor(() => expect(after.unansweredCount()).toBe(3))
  expect(after.firstGap()).toEqual({ lecturerId: 'lecturer-member-lecturer' })

  for (const question of (await after.open('lecturer-member-lecturer')).questions)
    after.answer(question, { answer: '0' })
  // The teacher's paper was reopened without being asked for, and a change to it must reach the
  // phone like any other.
  after.answer(after.papers.get('lecturer-member-teacher')!.questions[0]!, { answer: '0' })
  const { questions } = await newSheet().open('lecturer-member-teacher')
  expect(questions[0]!.answer).toBe('0')
  await after.submit('lecturer-member-lecturer')
  const [body] = received('front/batch-submit')
  const records = JSON.parse(body!.researchAnswerRecords!) as { researchRecordId: string }[]
  // Three papers with three records each go out in one request, and each lecturer's answers carry
  // that lecturer's own record id.
  expect(records).toHaveLength(9)
  expect(new Set(records.map((record) => record.researchRecordId)).size).toBe(3)
})

it('study is recorded for the section that was opened, once', async () => {
  signIn()
  const research = useResearchStore()
  await research.before_research({ id: survey.id, businessId: 'fire-safety', sectionId: 'section-9' })
  await new SurveySheet({ ...survey, businessId: 'fire-safety' }).open()
  // Opening the paper doesn't wait for the study log, whose store is imported on demand, so the
  // request may come later.
  await vi.waitFor(() => expect(received('start-progress/section-9')).toHaveLength(1), 10_000)
  // Entering without a section removes the stored one; otherwise this survey would be logged as
  // study of section-9.
  await research.before_research({ id: survey.id })
  await new SurveySheet(survey).open()
  expect(received('start-progress')).toHaveLength(1)
})
