import { expect, it, vi } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useMallStore } from './mall'
import { openOrder } from './openGoods'

let hasLeft = false
vi.mock('@/commons/navigation/screens', () => ({ openScreen: vi.fn(), prepareScreen: vi.fn() }))
vi.mock('@/commons/navigation/stillHere', () => ({ stillHere: () => () => !hasLeft }))

const { signInColleague } = useDemoBackend()

it('goods that nobody waits for any more empty no order that is being filled in', async () => {
  signInColleague()
  const opening = openOrder('goods-3-3')
  hasLeft = true
  useMallStore().SET_ORDER_INFO({ goodsNum: '3' })
  await opening
  expect(useMallStore().orderInfo.goodsNum).toBe('3')

  hasLeft = false
  await openOrder('goods-3-3')
  expect(useMallStore().orderInfo.goodsNum).toBe('1')
})
