import { expect, it } from 'vitest'
import type { Address } from '@/api/points/addresses'
import type { OrderInfo } from '@/store/points/mall'
import { chosenStation, faultOf, isQuantity } from './orderRules'

const stations = [
  { id: '1', area: '北京', pickUpPoint: '前台' },
  { id: '2', area: '上海', pickUpPoint: '前台' },
]
const order: OrderInfo = {
  goodsNum: '1',
  goodsNotes: '',
  selPickupArea: '上海',
  selPickupPoint: '前台',
  distributionMode: 'mode1',
  curSelAddress: null,
}
const known = { stations, integral: 100, inventory: 10, available: 500 }

it.each([
  ['1', true],
  ['007', true],
  ['0', false],
  ['', false],
  ['1.5', false],
  [' 2', false],
  ['-1', false],
])('"%s" as a quantity: %s', (text, isRight) => expect(isQuantity(text)).toBe(isRight))

it('of two points with the same name, the one in the chosen area counts', () => {
  expect(chosenStation(stations, order)?.id).toBe('2')
})

it.each<[string, Partial<OrderInfo>, Partial<typeof known>]>([
  ['', {}, {}],
  ['', { goodsNum: '5' }, {}],
  ['', { goodsNum: '10' }, { available: null as never }],
  ['当前积分不足', { goodsNum: '6' }, {}],
  ['该商品库存不足，请查看其他商品', { goodsNum: '11' }, {}],
  ['请选择提货地区', { selPickupArea: '' }, {}],
  ['请选择提货地点', { selPickupPoint: '' }, {}],
  ['请选择提货地点', { selPickupArea: '杭州' }, {}],
  ['请选择收货地址', { distributionMode: 'mode2' }, {}],
  ['', { distributionMode: 'mode2', curSelAddress: { id: 'a' } as Address }, {}],
  ['商品数量有误', { goodsNum: '0', selPickupArea: '' }, {}],
  ['暂不支持输入表情!', { goodsNotes: '谢谢🙂', selPickupArea: '' }, {}],
])('"%s" is told for %o with %o', (fault, change, facts) => {
  expect(faultOf({ ...order, ...change }, { ...known, ...facts })).toBe(fault)
})
