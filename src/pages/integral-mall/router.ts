/*
 * Lists the routes of the points mall and adds their names to the typed screens of the app, each
 * with the values it needs. A screen thus stands here twice, once as a type and once as a route,
 * tied together by its name.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

/**
 * Merges into the interface of that module. The compiler doesn't compare these values with the
 * paths below: 'integral-mall-list' needs `id` and `name` because its path ends in ':id/:name', so
 * a renamed value must change in both places.
 */
declare module '@/commons/navigation' {
  interface Screens {
    'integral-mall-index': NoValues
    'integral-mall-noticeList': NoValues
    'integral-mall-noticeDetails': { id: string }
    'integral-mall-list': { id: string; name: string }
    'integral-mall-detail': { id: string }
    'integral-mall-order': { id: string }
    'integral-mall-orderResult': NoValues
  }
}

/**
 * Each value in a path is required: '/integral-mall/list/7' without a name doesn't match.
 */
export const integralMallRouter: RouteRecordRaw[] = [
  {
    path: '/integral-mall/index',
    name: 'integral-mall-index',
    component: notBuilt,
    meta: { title: { zh: '积分商城', en: 'Points mall' }, keepAlive: true },
  },
  {
    path: '/integral-mall/noticeList',
    name: 'integral-mall-noticeList',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  {
    path: '/integral-mall/noticeDetails/:id',
    name: 'integral-mall-noticeDetails',
    component: notBuilt,
    meta: { title: { zh: '公告详情', en: 'Announcement' } },
  },
  {
    path: '/integral-mall/list/:id/:name',
    name: 'integral-mall-list',
    component: notBuilt,
    meta: { title: { zh: '自定义分类', en: 'Category' }, keepAlive: true },
  },
  {
    path: '/integral-mall/detail/:id',
    name: 'integral-mall-detail',
    component: notBuilt,
    meta: { title: { zh: '商品详情', en: 'Item' } },
  },
  {
    path: '/integral-mall/order/:id',
    name: 'integral-mall-order',
    component: notBuilt,
    meta: { title: { zh: '确认订单', en: 'Confirm order' } },
  },
  {
    path: '/integral-mall/orderResult',
    name: 'integral-mall-orderResult',
    component: notBuilt,
    meta: { title: { zh: '兑换成功', en: 'Exchanged' } },
  },
]
