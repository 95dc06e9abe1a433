/*
 * Gives the lottery, record, exchange and notice screens their addresses, and adds the same names
 * to `Screens` with the values that each one takes. Every route shows the shared `notBuilt`
 * component for now.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    /**
     * Both values are segments of `/lottery/:type/:id`, so the address fits only when neither is
     * empty. This route alone has no title in its `meta`.
     */
    lottery: { type: string; id: string }
    lotteryRecode: NoValues
    lotteryExchange: { id: string }
    exchangeDetail: { id: string }
    lotteryNotice: { id: string }
  }
}

export const lotteryRouter: RouteRecordRaw[] = [
  { path: '/lottery/:type/:id', name: 'lottery', component: notBuilt },
  {
    path: '/lottery-record',
    name: 'lotteryRecode',
    component: notBuilt,
    meta: { title: { zh: '抽奖记录', en: 'Draw records' } },
  },
  {
    path: '/exchange/:id',
    name: 'lotteryExchange',
    component: notBuilt,
    meta: { title: { zh: '立即兑换', en: 'Exchange now' } },
  },
  {
    path: '/exchange-detail/:id',
    name: 'exchangeDetail',
    component: notBuilt,
    meta: { title: { zh: '兑换详情', en: 'Exchange details' } },
  },
  {
    path: '/lottery-notice/:id',
    name: 'lotteryNotice',
    component: notBuilt,
    meta: { title: { zh: '活动须知', en: 'Rules' } },
  },
]
