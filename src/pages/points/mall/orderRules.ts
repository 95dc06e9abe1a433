import type { PickupStation } from '@/api/points/orders'
import validators from '@/commons/validators'
import type { OrderInfo } from '@/store/points/mall'
import { integralMallStrings as texts } from '../i18n/mall'

/** Whole pieces, at least one. */
export const isQuantity = (text: string): boolean => /^\d+$/.test(text) && Number(text) >= 1

/** Two areas may have a point of the same name. */
export function chosenStation(
  stations: readonly PickupStation[],
  { selPickupArea, selPickupPoint }: OrderInfo,
): PickupStation | undefined {
  return stations.find(({ area, pickUpPoint }) => area === selPickupArea && pickUpPoint === selPickupPoint)
}

/** What is known of the goods and the learner. What isn't stands in nobody's way. */
type Known = {
  stations: readonly PickupStation[]
  integral: number
  inventory: number
  available: number | null
}

/** Why an order can't be made yet; empty: it can. Of several reasons, one is told. */
export function faultOf(order: OrderInfo, known: Known): string {
  const { distributionMode, curSelAddress, selPickupArea, goodsNum, goodsNotes } = order
  if (!validators.checkEmoji.fn(goodsNotes)) return validators.checkEmoji.message
  if (!isQuantity(goodsNum)) return texts.orderNumError
  if (distributionMode === 'mode2' && !curSelAddress) return texts.orderAddressSel
  if (distributionMode === 'mode1' && !selPickupArea) return texts.orderPlaceholder1
  if (distributionMode === 'mode1' && !chosenStation(known.stations, order)) return texts.orderPlaceholder2

  const count = Number(goodsNum)
  if (known.inventory < count) return texts.orderNumHint
  return known.available !== null && known.available < known.integral * count ? texts.orderIntegralHint : ''
}
