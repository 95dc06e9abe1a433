import { expect, it } from 'vitest'
import { useDemoBackend } from '../../tests/demoBackend'
import { indexSearchApi } from './search'

const { backend, signInColleague } = useDemoBackend()

it('a hit keeps its kind, also one that comes as text, and what nobody knows yet is sold in the mall', async () => {
  signInColleague()
  const items = [4, '4', 13, undefined].map((resourceType, index) => ({ id: `hit-${index}`, resourceType }))
  backend().controls.trouble({ path: 'indexSearch', body: JSON.stringify({ items, recordCount: 4 }) })
  const found = await indexSearchApi({ keyword: '', type: '0', page: 1, pageSize: 20 })
  expect(found.items.map(({ resourceType }) => resourceType)).toEqual([4, 4, 12, 12])
})
