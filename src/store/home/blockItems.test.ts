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
