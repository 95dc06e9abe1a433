import { expect, it, vi } from 'vitest'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen } from '@/commons/navigation/screens'
import { useDemoBackend } from '../../../tests/demoBackend'
import { surveySectionKey, useResearchStore, type SurveyEntry } from './research'

vi.mock('@/commons/navigation/screens', () => ({ openScreen: vi.fn() }))
vi.mock('@/commons/navigation/stillHere', () => ({
  backFromHere: () => () => undefined,
  stillHere: () => () => true,
}))
vi.mock('@/commons/messageBox', () => ({ showMessageBox: vi.fn(() => Promise.resolve(true)) }))

const { backend, signInColleague } = useDemoBackend()

async function open(entry: SurveyEntry): Promise<unknown> {
  vi.clearAllMocks()
  await useResearchStore().before_research(entry)
  return vi.mocked(openScreen).mock.calls[0]?.[1] ?? vi.mocked(showMessageBox).mock.calls[0]?.[0].message
}

it.each<{ entry: SurveyEntry; opens: unknown }>([
  { entry: { id: 'survey-first-week' }, opens: { type: 'detail', id: 'survey-first-week' } },
  { entry: { id: 'survey-answered' }, opens: { type: 'answer', id: 'record-survey-answered-own' } },
  { entry: { id: 'survey-next-month' }, opens: '该调研未开始，无法参与' },
  { entry: { id: 'survey-last-year' }, opens: '该调研已结束，无法参与' },
  { entry: { id: 'survey-last-year-answered' }, opens: { type: 'answer' } },
  { entry: { id: 'survey-withdrawn' }, opens: '该调研已撤销，无法参与' },
  { entry: { id: 'survey-managers' }, opens: '您没有该内容的权限' },
  {
    entry: { id: 'survey-first-week', businessId: 'fire-safety' },
    opens: { type: 'detail', businessId: 'fire-safety' },
  },
  {
    entry: { id: 'survey-first-week', businessId: 'class-1', type: 1, start: Date.now() + 60_000 },
    opens: '该调研未开始，无法参与',
  },
  { entry: { id: 'survey-first-week', businessId: 'class-1', status: 7 }, opens: '该班级已结项，无法参与' },
  {
    entry: { id: 'survey-first-week', businessId: 'class-1', status: 7, from: 'custom' },
    opens: { type: 'detail' },
  },
])('$entry opens $opens', async ({ entry, opens }) => {
  signInColleague()
  const opened = await open(entry)
  if (typeof opens === 'string') expect(opened).toBe(opens)
  else expect(opened).toMatchObject(opens as object)
})

it('lecturers belong to their own evaluation, and study counts for the section that was opened', async () => {
  signInColleague()
  const research = useResearchStore()
  await open({ id: 'survey-lecturers', businessId: 'class-lead', sectionId: 'section-9' })
  expect(sessionStorage.getItem(surveySectionKey)).toBe('section-9')

  await open({ id: 'survey-first-week' })
  expect(research.lecturersOf('survey-first-week', '0')).toEqual([])
  expect(research.lecturersOf('survey-lecturers', 'class-lead')).toMatchObject([
    { lecturerName: '周启明', recordId: 'record-survey-lecturers-lecturer-member-teacher' },
    {},
    {},
  ])
  expect(sessionStorage.getItem(surveySectionKey)).toBeNull()

  await open({ id: 'survey-first-week', businessId: 'fire-safety', sectionId: 'section-9', isPreview: true })
  expect(sessionStorage.getItem(surveySectionKey)).toBeNull()
})

it('only an evaluation needs to know who is evaluated', async () => {
  signInColleague()
  backend().controls.trouble({ path: 'find-lectures-by-activity-id', status: 500 })
  const businessId = 'class-lead'
  expect(await open({ id: 'survey-first-week', businessId })).toMatchObject({ type: 'detail' })
  expect(await open({ id: 'survey-lecturers', businessId })).toBeUndefined()
})

it('the state of a survey is known for that survey alone', async () => {
  signInColleague()
  const research = useResearchStore()
  await research.enter({ id: 'survey-last-year' })
  expect(research.statusOf('survey-last-year')?.researchQuestionary?.status).toBe(4)
  expect(research.statusOf('survey-first-week')).toBeUndefined()
})
