import { expect, it } from 'vitest'
import { useDemoBackend } from '../../tests/demoBackend'
import { getAggregateList } from './points/mall'
import { getDataList } from './record/activities'
import { getProfileCourseList } from './record/study'

const { backend, signInColleague } = useDemoBackend()
const page = { page: 1, pageSize: 10 }

it.each([
  {
    says: 'a group without goods leaves the others',
    path: 'aggregate-list',
    sent: [
      { categoryName: 'new', mallGoods: null },
      { categoryName: 'hot', mallGoods: [{ id: 'cup', name: null }] },
    ],
    read: () => getAggregateList(),
    is: [
      { categoryName: 'new', mallGoods: [] },
      { categoryName: 'hot', mallGoods: [{ id: 'cup', name: '', integral: 0, inventory: 0, saleCount: 0 }] },
    ],
  },
  {
    says: 'a finished course is finished, though the code comes as text',
    path: 'course/list',
    sent: { items: [{ id: '12', finishStatus: '2', type: null, courseInfo: { name: '消防', url: null } }] },
    read: async () =>
      (await getProfileCourseList({ ...page, isRequired: '', finishStatus: '', studyTimeOrder: 'desc' }))
        .items,
    is: [{ id: '12', finishStatus: 2, courseInfo: { name: '消防' } }],
  },
  {
    says: 'an exam without an end is open, and one without a result stays so',
    path: 'myExam/list',
    sent: { items: [{ id: '7', endTime: null, examRegist: { topScore: null, examTimes: null } }] },
    read: async () => (await getDataList({ ...page, searchStatus: '', type: '', startTimeOrderBy: 0 })).items,
    is: [{ id: '7', examRegist: { topScore: null } }],
  },
])('$says', async ({ path, sent, read, is }) => {
  signInColleague()
  backend().controls.trouble({ path, body: JSON.stringify(sent) })
  expect(await read()).toEqual(is)
})
