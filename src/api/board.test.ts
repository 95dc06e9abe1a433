/*
 * Loads boards from the demo backend the way a page would: dashTemplate turns the sent layout into
 * widgets, then fetchFigures takes the board's id and one widget to ask for its figures. The tests
 * sign in a supervisor first. Those that need particular widgets lay a board before loading it,
 * while the last one compares panels of the backend's own board.
 */
import { expect, it } from 'vitest'
import { useDemoBackend } from '../../tests/demoBackend'
import { dashTemplate, type SentWidget } from './board'
import { fetchFigures, type Figures, type WidgetKind } from './boardFigures'

const { backend, signInColleague } = useDemoBackend()

/** Boards are for those who lead people. */
const signInSupervisor = (): void => void (signInColleague().roles = ['supervisor'])

/** A board with these widgets behind the frame that every layout begins with. */
function lay(...widgets: Partial<SentWidget>[]): void {
  // The reader drops the first entry and takes the first value of each wrapper, whatever its key.
  // Without the frame, the first widget under test would be lost.
  const renderList = [{ name: 'Frame' }, ...widgets].map((widget, at) => ({ [`cube-${at}`]: widget }))
  // Turned into text here and again with the whole answer, because the layout travels as a JSON
  // text inside JSON.
  const containers = JSON.stringify([{ cubeLayout: { renderList } }])
  backend().controls.trouble({ path: 'dashTemplate', body: JSON.stringify({ canvas: { containers } }) })
}

it('widgets stand in their order, without the frame and without what nobody knows', async () => {
  signInSupervisor()
  lay(
    { name: 'Exam', alias: '考试', appSort: '10' },
    { name: 'Weather', alias: '天气', appSort: 1 },
    { name: 'Course', alias: '课程', appSort: 9, extraParam: { name: '门店课程' } },
    { name: 'Class', alias: '培训班', appSort: 2, extraParam: { name: '' } },
  )
  const { widgets } = await dashTemplate('board-all')
  // `appSort` counts as a number: 2, 9, 10. Compared as texts, "10" would come first. The empty
  // name of the class widget gives way to its alias.
  expect(widgets.map(({ title }) => title)).toEqual(['培训班', '门店课程', '考试'])
  // Rankings that nobody has set up end after five rows, others where they were told to.
  expect(widgets.map(({ extraParam }) => extraParam.count)).toEqual([undefined, undefined, 5])

  backend().controls.calm()
  // A board without a canvas has no layout to parse and yields an empty list.
  backend().controls.trouble({ path: 'dashTemplate', body: '{}' })
  expect(await dashTemplate('board-all')).toMatchObject({ widgets: [] })
})

// Without a usable choice the path ends in 1, but OrgLoginRank falls back to 0 and puts its choice
// before the board's id.
it.each([
  { name: 'MonthlyLearning', extraParam: { type: '2' }, asked: 'dashLineLearn/board-all/2' },
  { name: 'MonthlyLearning', extraParam: { name: '趋势' }, asked: 'dashLineLearn/board-all/1' },
  { name: 'FansCourse', asked: 'fansCourse/board-all/1' },
  { name: 'FansCourse', extraParam: { studyIndex: 2 }, asked: 'fansCourse/board-all/2' },
  { name: 'FansActivity', asked: 'fansActivity/board-all' },
  { name: 'OrgLoginRank', asked: 'orgLoginRank/0/board-all' },
  { name: 'OrgLoginRank', extraParam: { index: 1 }, asked: 'orgLoginRank/1/board-all' },
  { name: 'Genseeing', extraParam: { genseeIndex: 3 }, asked: 'genseeCase/board-all/3' },
])('$name asks for $asked', async ({ asked, ...widget }) => {
  signInSupervisor()
  lay(widget)
  const { id, widgets } = await dashTemplate('board-all')
  await fetchFigures(id, widgets[0]!)
  // Loading the board is a request too, so the figures are the last one received.
  expect(backend().controls.received().at(-1)!.url).toBe(`/api/v1/dashboard/${asked}`)
})

it('rankings name people, organisations and courses alike, and end after twenty', async () => {
  signInSupervisor()
  lay({ name: 'PersonLoginRank' })
  const { id, widgets } = await dashTemplate('board-all')
  const rows = [
    { orgName: '门店', totalMemberNum: 7 },
    { memberName: '林晓雯', total: 0, totalVisitors: 5 },
  ]
  // 2 + 23 = 25 rows, five more than are kept.
  const body = JSON.stringify([...rows, ...Array.from({ length: 23 }, () => ({ name: '课程', total: 1 }))])
  backend().controls.trouble({ path: 'preLoginRank', body })
  const ranking = await fetchFigures(id, widgets[0]!)
  expect(ranking).toHaveLength(20)
  // A total of 0 counts as missing, so the second row shows its 5 visitors.
  expect((ranking as object[]).slice(0, 3)).toEqual([
    { name: '门店', total: 7 },
    { name: '林晓雯', total: 5 },
    { name: '课程', total: 1 },
  ])
})

it('counts that come as texts are counts', async () => {
  signInSupervisor()
  lay({ name: 'LoginNumber' })
  const { id, widgets } = await dashTemplate('board-all')
  backend().controls.trouble({ path: 'loginNumber', body: '{"part1MemberNum":"7","part2MemberNum":12}' })
  // Left as a text, "7" + 12 would give "712" instead of 19.
  expect(await fetchFigures(id, widgets[0]!)).toEqual({ part1MemberNum: 7, part2MemberNum: 12 })
})

it('a number of stars that nobody has given keeps its place', async () => {
  signInSupervisor()
  lay({ name: 'CourseSatisfaction' })
  const { id, widgets } = await dashTemplate('board-all')
  backend().controls.trouble({ path: 'dashColumnLearn', body: '[{"one":3},{"two":null},{"three":"5"}]' })
  const figures = (await fetchFigures(id, widgets[0]!)) as Figures['CourseSatisfaction']
  expect(figures.map(({ value }) => value)).toEqual([3, 0, 5])
})

it('panels of one board agree with each other', async () => {
  signInSupervisor()
  const board = await dashTemplate('board-all')
  // The board must hold every kind asked for here: a missing one would reach fetchFigures as
  // undefined and fail there.
  const figuresOf = async <Kind extends WidgetKind>(kind: Kind) =>
    (await fetchFigures(
      board.id,
      board.widgets.find(({ name }) => name === kind)!,
    )) as Figures[Kind]
  const sumOf = (points: { total: number }[]): number => points.reduce((sum, { total }) => sum + total, 0)

  const [trend, today] = [await figuresOf('MonthlySumLogin'), await figuresOf('LoginCase')]
  expect(today.dayMemberNum).toBe(trend.data.at(-1)!.totalMemberNum)
  const exams = await figuresOf('MonthlyExam')
  expect((await figuresOf('Exam')).examMember).toBe(sumOf(exams.examMember as { total: number }[]))
  const [most] = await figuresOf('FansActivity')
  // The first row of a ranking is only a part of the whole, so this is a lower bound, not an
  // equality.
  expect((await figuresOf('Gensee')).genseePersonTimes).toBeGreaterThanOrEqual(most!.total)
})
