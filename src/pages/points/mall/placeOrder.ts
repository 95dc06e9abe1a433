import {
  loadOredrList,
  submitOrder,
  type OrderForm,
  type OrderItem,
  type PickupStation,
  type PlacedOrder,
} from '@/api/points/orders'
import { readUntil } from '@/commons/olderCopy'
import type { Attempt } from '@/commons/sendOnce'
import type { OrderInfo } from '@/store/points/mall'
import { chosenStation } from './orderRules'

/**
 * How goods are ordered once, though the answer may get lost: a new order for the same goods is this one. Without a
 * form, the attempt can only look for an earlier order.
 */
export function orderAttempt(id: string, form?: OrderForm): Attempt<PlacedOrder, OrderItem> {
  let known: OrderItem[] = []
  return {
    place: `order ${id}`,
    async send() {
      const earlier = known.map((order) => order.id)
      return { ...(await submitOrder(form!)), earlier }
    },
    async findAlike() {
      known = await newestOrders()
      return known.filter(({ mallGoods }) => String(mallGoods.id) === id)
    },
  }
}

async function newestOrders(): Promise<OrderItem[]> {
  return (await loadOredrList({ page: 1, pageSize: 10, status: '', name: '' })).items
}

/** The order that was just placed. The platform may tell of it a moment later, and until then of `earlier` ones alone. */
export function findPlaced(earlier: string[] = []): Promise<OrderItem | undefined> {
  const find = async (): Promise<OrderItem | undefined> =>
    (await newestOrders()).find(({ id }) => !earlier.includes(id))
  return readUntil(find, Boolean, Date.now())
}

export function formOf(goodsId: string, order: OrderInfo, stations: readonly PickupStation[]): OrderForm {
  const { goodsNum, goodsNotes: notes, curSelAddress, distributionMode } = order
  const what = { notes, orderItems: [{ goodsId, goodsCount: Number(goodsNum) }] }
  if (distributionMode === 'mode1')
    return { ...what, expressType: 2, pickUpId: chosenStation(stations, order)?.id ?? '' }
  const { id: addressId, recipient, recipientAddress, recipientNumber, postcode: postCode } = curSelAddress!
  const address = { addressId, recipient, recipientAddress, recipientNumber, postCode }
  return { ...what, expressType: 1, pickUpId: '', ...address }
}

/** An order from one's own list, as the platform answers a new one. */
export function placedOrderOf({ mallOrder, itemIntegral }: OrderItem): PlacedOrder {
  return { ...mallOrder, orderItems: [{ itemIntegral }] }
}
