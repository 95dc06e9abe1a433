import {
  loadOredrList,
  submitOrder,
  type OrderForm,
  type OrderItem,
  type PickupStation,
  type PlacedOrder,
} from '@/api/points/orders'
import type { Attempt } from '@/commons/sendOnce'
import type { OrderInfo } from '@/store/points/mall'
import { chosenStation } from './orderRules'

/**
 * How goods are ordered once, though the answer may get lost: a new order for the same goods is this one. Without a
 * form, the attempt can only look for an earlier order.
 */
export function orderAttempt(id: string, form?: OrderForm): Attempt<PlacedOrder, OrderItem> {
  return {
    place: `order ${id}`,
    send: () => submitOrder(form!),
    findAlike: async () => (await newestOrders()).filter(({ mallGoods }) => String(mallGoods.id) === id),
    // Where the platform answers with the order, its page reads nothing.
    isReadNext: ({ code }) => !code,
  }
}

export async function newestOrders(): Promise<OrderItem[]> {
  return (await loadOredrList({ page: 1, pageSize: 10, status: '', name: '' })).items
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
