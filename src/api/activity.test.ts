import { expect, it } from 'vitest'
import { useDemoBackend } from '../../tests/demoBackend'
import { getCourseClassListAction } from './activity'

const { backend, signInColleague } = useDemoBackend()

it.each([
  { told: 'by the row', row: { finishStatus: 1 } },
  { told: 'by its class', row: {}, ofClass: { finishStatus: 1 } },
])('whether the learner has finished a class of a path is told $told', async ({ row, ofClass }) => {
  signInColleague()
  const items = [{ ...row, classInfo: { id: 'class-1', className: '急救', ...ofClass } }]
  backend().controls.trouble({ path: 'attend-list', status: 200, body: JSON.stringify({ items }) })
  const { items: classes } = await getCourseClassListAction(true, { ftwofId: '1', page: 1, pageSize: 30 })
  expect(classes).toMatchObject([{ id: 'class-1', finishStatus: 1 }])
})
