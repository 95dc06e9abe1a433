import { useLoaded, type Loaded } from '@/commons/lists/useLoaded'
import type { GoodsDetail } from '@/api/points/mall'
import { useMallStore } from '@/store/points/mall'
import { readGoods } from '@/store/points/openGoods'

/** The goods of a screen: at once as they were when the learner looked at them last, then as they are now. */
export function useGoods(id: () => string): Loaded<GoodsDetail> {
  const known = useMallStore().goodsDetail
  const goods = useLoaded(id, readGoods)
  if (known && String(known.id) === id()) goods.value.value = known
  return goods
}
