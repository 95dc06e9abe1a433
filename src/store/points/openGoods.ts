import { validateOrder } from '@/api/points/orders'
import { showFailure } from '@/commons/failure'
import { stillWanted } from '@/commons/navigation/stillWanted'
import { readAhead, readThenOpen } from '@/commons/readAhead'
import { componentsStrings } from '@/components/i18n'
import { useMallStore } from './mall'

const goods = readAhead((id: string) => useMallStore().getGoodsDetail(id))
/** For the screens that show goods. */
export const readGoods = goods.take

/** Opens the page of goods, once they are known to be there. Otherwise the learner is told, and stays. */
export async function openGoods(id: string): Promise<void> {
  try {
    await readThenOpen(() => goods.ahead(id), 'integral-mall-detail', { id })
  } catch (failure) {
    showFailure(failure, componentsStrings.componentsStatusComponentsLoadError)
  }
}

/** Begins an order for goods, if the learner may have them. */
export async function openOrder(id: string): Promise<void> {
  const isWanted = stillWanted()
  async function read(): Promise<void> {
    await validateOrder(id)
    await goods.ahead(id)
    // Whoever has left may be filling in another order by now.
    if (isWanted()) useMallStore().CLEAR_ORDER_INFO()
  }
  await readThenOpen(read, 'integral-mall-order', { id })
}
