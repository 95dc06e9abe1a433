/*
 * Makes the mall's order items, both those of the past and new ones, and marks them as sent. Past
 * orders go through the same `orderItemOf` and `sendOff` as any other, so their shape cannot drift
 * apart. The purses read `pastOrdersOf` for the costs while `createOrders` calls it for the items;
 * each call draws fresh random ids, so the two results match in goods and cost but not in id.
 */
import { randomUUID } from 'node:crypto'
import type { Address } from '@/api/points/addresses'
import type { ExpressType, OrderItem, OrderStatus, PickupStation } from '@/api/points/orders'
import type { DemoMember } from '../../../company.ts'
import type { Demo } from '../../../index.ts'
import { oneOf, only } from '../../../lists.ts'
import { perMember } from '../../../perMember.ts'
import { day, hour } from '../../../time.ts'
import { createGoods } from './goods.ts'

export const createStations = (): PickupStation[] => [
  { id: 'station-1', area: '北京', pickUpPoint: '前台' },
  { id: 'station-2', area: '上海', pickUpPoint: '前台' },
  { id: 'station-3', area: '上海', pickUpPoint: '三楼茶水间' },
  { id: 'station-4', area: '杭州', pickUpPoint: '行政服务台' },
  { id: 'station-5', area: '北京', pickUpPoint: '培训中心一层' },
]

/**
 * An `expressType` of 1 is a delivery to an address; 2 is picked up at a station. Without a
 * `count` it is one piece.
 */
type PastOrder = [
  daysAgo: number,
  goodsId: string,
  status: OrderStatus,
  expressType: ExpressType,
  count?: number,
]

/** What `learner` has ordered before the demo began. */
const pastOfLearner: PastOrder[] = [
  [1, 'goods-2-6', 1, 2],
  [2, 'goods-5-4', 2, 1, 2],
  [6, 'goods-1-2', 3, 1],
  [9, 'goods-gone', 3, 2],
  [17, 'goods-1-6', 4, 2],
  [26, 'goods-3-2', 4, 2, 2],
  [33, 'goods-4-10', 4, 1],
  [45, 'goods-6-5', 4, 2],
  [58, 'goods-1-18', 4, 2],
  [71, 'goods-3-5', 4, 1],
  [80, 'goods-1-11', 4, 2],
]

/** The newest first, each with what it cost. */
export function pastOrdersOf(
  { of }: Demo,
  member: DemoMember,
): { at: number; cost: number; item: OrderItem }[] {
  if (member.id !== 'member-learner') return []
  // The table already runs from the newest to the oldest, and nothing sorts it here, so a new row
  // has to go in its place.
  return pastOfLearner.map(([daysAgo, goodsId, status, expressType, count = 1]) => {
    const orderTime = Date.now() - daysAgo * day - 3 * hour
    const goods = oneOf(of(createGoods), goodsId)
    // Never empty here: the guard above lets through just the member for whom `addressesOf` has
    // entries.
    const address = addressesOf(member)[0]!
    const way =
      expressType === 1
        ? only(address, 'recipient', 'recipientNumber', 'recipientAddress')
        : only(createStations()[1]!, 'pickUpPoint')
    const item = orderItemOf(goods, count, { status, expressType, orderTime, notes: '', ...way })
    // An order of status 1 is left out because `sendOff` would raise it to 2. The delivery of six
    // days ago keeps its status 3 and gains a carrier and a tracking number.
    if (expressType === 1 && status > 1) sendOff(item)
    return { at: orderTime, cost: item.itemIntegral, item }
  })
}

export function orderItemOf(
  { id, name, integral, masterImgPath, isGone }: ReturnType<typeof createGoods>[number],
  goodsCount: number,
  order: Omit<OrderItem['mallOrder'], 'id' | 'code'>,
): OrderItem {
  // A time in milliseconds has 13 digits, so 12 remain. With `JF` in front and a number from 10 to
  // 99 behind, the code has 16 characters, and `sendOff` cuts its tracking number out of positions
  // 2 to 13.
  const digits = String(order.orderTime).slice(0, -1)
  return {
    id: randomUUID(),
    goodsCount,
    goodsIntegral: integral,
    itemIntegral: integral * goodsCount,
    mallGoods: { id, name, saleStatus: isGone ? 1 : 0, mallImage: { path: masterImgPath } },
    mallOrder: { id: randomUUID(), code: `JF${digits}${Math.floor(Math.random() * 90) + 10}`, ...order },
  }
}

/** The goods leave the warehouse, or wait at the station. */
export function sendOff({ mallOrder }: OrderItem): void {
  // Changes the item in place. A status above 1 stays, so an order never falls back.
  if (mallOrder.status === 1) mallOrder.status = 2
  if (mallOrder.expressType === 1)
    Object.assign(mallOrder, { expressCompany: '顺丰速运', trackingNo: `SF${mallOrder.code.slice(2, 14)}` })
}

/** What each member has ordered, the newest first. */
export function createOrders(demo: Demo): (member: DemoMember) => OrderItem[] {
  return perMember((member) => pastOrdersOf(demo, member).map(({ item }) => item))
}

function addressesOf({ id, fullName, phone }: DemoMember): Address[] {
  if (id !== 'member-learner') return []
  const address = { recipient: fullName, recipientNumber: phone }
  return [
    {
      ...address,
      id: 'address-1',
      recipientAddress: '上海市黄浦区南京东路 299 号宏伊广场 6 层',
      postcode: '200001',
      isDefault: 1,
    },
    {
      ...address,
      id: 'address-2',
      recipientAddress: '上海市徐汇区天钥桥路 133 弄 8 号 1502 室',
      postcode: '',
      isDefault: 0,
    },
  ]
}

/** Fresh colleagues have an empty address book. */
export const createAddresses = (): ((member: DemoMember) => Address[]) => perMember(addressesOf)
