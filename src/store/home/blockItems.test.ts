import { expect, it } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { fetchLayoutItems } from './blockItems'

const { backend, signInColleague } = useDemoBackend()

it.each([
  { place: 'the home page', isFullList: false },
  { place: 'the full list', isFullList: true },
])(
  '$place shows the picture that a survey brings, and a course without any stays',
  async ({ isFullList }) => {
    signInColleague()
    const answerWith = (path: string, rows: object[]): void =>
      backend().controls.trouble({ path, status: 200, body: JSON.stringify(rows) })
    answerWith('home-content', [
      { dataType: 9, dataId: 'course-1' },
      { dataType: 4, dataId: 'survey-1' },
    ])
    answerWith('research-activity/front/find-by-ids', [{ id: 'survey-1', coverIdPath: 'covers/survey.png' }])
    answerWith('course-info/front/find-by-ids', [])

    const items = await fetchLayoutItems('block', 10, { isFullList })
    expect(items.map(({ dataId, coverPath }) => [dataId, coverPath])).toEqual([
      ['course-1', undefined],
      ['survey-1', 'covers/survey.png'],
    ])
  },
)

it('an area that doesn’t answer costs its own items their names, and none that was known', async () => {
  signInColleague()
  const { trouble } = backend().controls
  const picked = [
    { dataType: 9, dataId: 'course-1', dataName: '课程', appSort: 2 },
    { dataType: 4, dataId: 'survey-1', dataName: '调研', appSort: 1 },
  ]
  trouble({ path: 'home-content', status: 200, body: JSON.stringify(picked) })
  trouble({ path: 'research-activity/front/find-by-ids', status: 500 })
  const courses = JSON.stringify([{ id: 'course-1', name: '消防安全', visits: 7 }])
  trouble({ path: 'course-info/front/find-by-ids', status: 200, times: 1, body: courses })

  const known = await fetchLayoutItems('block', 10)
  const shown = [
    ['调研', undefined],
    ['消防安全', 7],
  ]
  const shownOf = (items: typeof known) =>
    items.map(({ name, dataName, visits }) => [name ?? dataName, visits])
  expect(shownOf(known)).toEqual(shown)
  trouble({ path: 'course-info/front/find-by-ids', status: 500 })
  expect(shownOf(await fetchLayoutItems('block', 10, { known }))).toEqual(shown)
})

it('what nobody has named costs the others nothing when its area doesn’t answer', async () => {
  signInColleague()
  const { trouble } = backend().controls
  const picked = [
    { dataType: 9, dataId: 'course-1' },
    { dataType: 4, dataId: 'survey-1' },
  ]
  trouble({ path: 'home-content', status: 200, body: JSON.stringify(picked) })
  trouble({ path: 'course-info/front/find-by-ids', status: 500 })
  const surveys = JSON.stringify([{ id: 'survey-1', name: '调研' }])
  trouble({ path: 'research-activity/front/find-by-ids', status: 200, times: 1, body: surveys })

  expect((await fetchLayoutItems('block', 10)).map(({ name }) => name)).toEqual([undefined, '调研'])
  // Where none is left, there is nothing to show.
  trouble({ path: 'research-activity/front/find-by-ids', status: 500 })
  await expect(fetchLayoutItems('block', 10)).rejects.toThrow()
})

it('what was picked has its name, also where the platform numbers it', async () => {
  signInColleague()
  const { trouble } = backend().controls
  const picked = [{ dataType: 9, dataId: '7' }]
  trouble({ path: 'home-content', body: JSON.stringify(picked) })
  trouble({ path: 'course-info/front/find-by-ids', body: '[{ "id": 7, "name": "消防安全" }]' })
  expect(await fetchLayoutItems('block', 10)).toMatchObject([{ name: '消防安全' }])
})
