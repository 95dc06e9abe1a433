import { expect, it } from 'vitest'
import { useDemoBackend } from '../../tests/demoBackend'
import { getMessageApproval } from './todos'

const { backend, signInColleague } = useDemoBackend()

it('requests are told with their course, as far as the platform knows it', async () => {
  const { id } = signInColleague()
  const items = ['fire-safety_1', 'withdrawn_2', 'plain'].map((businessId, index) => ({
    businessId,
    processInstanceId: `process-${index}`,
  }))
  backend().controls.trouble({ path: 'approved-record', body: JSON.stringify({ items, recordCount: 3 }) })
  expect((await getMessageApproval({ userId: id, page: 1, pageSize: 10 })).items).toMatchObject([
    {
      id: 'process-0',
      approvalType: '1',
      approvalContent: '消防安全入门',
      organizationName: 'Orvane学堂',
    },
    { id: 'process-1', approvalType: '2', approvalContent: undefined },
    { id: 'process-2', approvalType: undefined, approvalContent: undefined },
  ])
})

it('without requests nobody asks for courses', async () => {
  const { id } = signInColleague()
  expect(await getMessageApproval({ userId: id, page: 1, pageSize: 10 })).toMatchObject({
    items: [],
    recordCount: 0,
  })
  expect(backend().controls.received()).toHaveLength(1)
})
