import { validateOrder } from '@/api/points/orders'
import { showFailure } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { openScreen, prepareScreen, stillHere } from '@/commons/navigation'
import { readAhead } from '@/commons/readAhead'
import { componentsStrings } from '@/components/i18n'
import { useLoginStore } from '../account/login'
import { useMallStore } from './mall'

const goods = readAhead((id: string) => useMallStore().getGoodsDetail(id))
/** For the screens that show goods. */
export const readGoods = goods.take

/** Opens the page of goods, once they are known to be there. Otherwise the learner is told, and stays. */
export async function openGoods(id: string): Promise<void> {
  // By its address, the page is still wanted after the sign-in.
  if (useLoginStore().isLogin) {
    const isHere = stillHere()
    prepareScreen('integral-mall-detail')
    try {
      await masked(() => goods.ahead(id))
    } catch (failure) {
      return showFailure(failure, componentsStrings.componentsStatusComponentsLoadError)
    }
    if (!isHere()) return
  }
  await openScreen('integral-mall-detail', { id })
}

/** Begins an order for goods, if the learner may have them. */
export async function openOrder(id: string): Promise<void> {
  const mall = useMallStore()
  const isHere = stillHere()
  prepareScreen('integral-mall-order')
  await masked(async () => {
    await validateOrder(id)
    await goods.ahead(id)
  })
  if (!isHere()) return
  mall.CLEAR_ORDER_INFO()
  await openScreen('integral-mall-order', { id })
}
