import type { RouteRecordRaw } from 'vue-router'
import type { Exchange } from './flow/exchangeAttempt'

declare module '@/commons/navigation/screens' {
  interface Screens {
    'home-integralMall': NoValues
    'integral-mall-index': NoValues
    'integral-mall-noticeList': NoValues
    'integral-mall-noticeDetails': { id: string }
    'integral-mall-list': { id: string; name: string }
    'integral-mall-detail': { id: string }
    'integral-mall-order': { id: string }
    'integral-mall-orderResult': NoValues
    lottery: { type: string; id: string }
    lotteryRecode: NoValues
    lotteryExchange: { id: string }
    exchangeDetail: { id: string }
    lotteryNotice: { id: string }
    'my-integral-mall-order': NoValues
    'order-details': { id: string }
    'order-evaluation': { id: string; orderId: string }
    'my-iflow': NoValues
    'order-search': { id: string }
    'business-notice': NoValues
    'Integral-exchange': { tried?: Exchange }
    /** `type`: "new" or "edit". */
    'profile-setAddress': { type: string; id?: string }
    'profile-address': NoValues
    'profile-reward': NoValues
    'profile-receivedAndGivenReward': NoValues
    'profile-integralGrade': NoValues
    'profile-ratingRule': NoValues
  }
}

export const pointsRouter: RouteRecordRaw[] = [
  {
    path: '/integral-mall/index',
    name: 'integral-mall-index',
    component: () => import('./mall/IntegralMallIndex.vue'),
    meta: { title: { zh: '积分商城', en: 'Points mall' }, keepAlive: true },
  },
  {
    path: '/integral-mall/noticeList',
    name: 'integral-mall-noticeList',
    component: () => import('./notices/IntegralNoticeList.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/integral-mall/noticeDetails/:id',
    name: 'integral-mall-noticeDetails',
    component: () => import('./notices/IntegralNoticeDetail.vue'),
    meta: { title: { zh: '公告详情', en: 'Announcement' } },
  },
  {
    path: '/integral-mall/list/:id/:name',
    name: 'integral-mall-list',
    component: () => import('./mall/IntegralMallList.vue'),
    meta: { title: { zh: '自定义分类', en: 'Category' }, keepAlive: true },
  },
  {
    path: '/integral-mall/detail/:id',
    name: 'integral-mall-detail',
    component: () => import('./mall/IntegralMallDetail.vue'),
    meta: { title: { zh: '商品详情', en: 'Item' }, keepAlive: true },
  },
  {
    path: '/integral-mall/order/:id',
    name: 'integral-mall-order',
    component: () => import('./mall/ImallOrder.vue'),
    meta: { title: { zh: '确认订单', en: 'Confirm order' } },
  },
  {
    path: '/integral-mall/orderResult',
    name: 'integral-mall-orderResult',
    component: () => import('./mall/ImallOrderResult.vue'),
    meta: { title: { zh: '兑换成功', en: 'Exchanged' } },
  },
  { path: '/lottery/:type/:id', name: 'lottery', component: () => import('./lottery/LotteryPage.vue') },
  {
    path: '/lottery-record',
    name: 'lotteryRecode',
    component: () => import('./lottery/LotteryRecord.vue'),
    meta: { title: { zh: '抽奖记录', en: 'Draw records' }, keepAlive: true },
  },
  {
    path: '/exchange/:id',
    name: 'lotteryExchange',
    component: () => import('./lottery/LotteryExchange.vue'),
    meta: { title: { zh: '立即兑换', en: 'Exchange now' }, keepAlive: true },
  },
  {
    path: '/exchange-detail/:id',
    name: 'exchangeDetail',
    component: () => import('./lottery/ExchangeDetail.vue'),
    meta: { title: { zh: '兑换详情', en: 'Exchange details' } },
  },
  {
    path: '/lottery-notice/:id',
    name: 'lotteryNotice',
    component: () => import('./lottery/LotteryNotice.vue'),
    meta: { title: { zh: '活动须知', en: 'Rules' } },
  },
  {
    path: '/my-integral-mall-order',
    name: 'my-integral-mall-order',
    component: () => import('./orders/IntegralMallMyOrder.vue'),
    meta: { title: { zh: '我的商城订单', en: 'My orders' }, keepAlive: true },
  },
  {
    path: '/order-details/:id',
    name: 'order-details',
    component: () => import('./orders/ProfileOrderDetails.vue'),
    meta: { title: { zh: '订单详情', en: 'Order' } },
  },
  {
    path: '/order-evaluation/:id/:orderId',
    name: 'order-evaluation',
    component: () => import('./orders/ProfileOrderEvaluation.vue'),
    meta: { title: { zh: '订单评价', en: 'Review order' } },
  },
  {
    path: '/my-iflow',
    name: 'my-iflow',
    component: () => import('./flow/ProfileMyIntegratedFlow.vue'),
    meta: { title: { zh: '积分流水', en: 'Points history' } },
  },
  {
    path: '/order-search/:id',
    name: 'order-search',
    component: () => import('./orders/ProfileComponentsSearchOrder.vue'),
    meta: { title: { zh: '订单搜索', en: 'Search orders' }, keepAlive: true },
  },
  {
    path: '/profile/business-notice',
    name: 'business-notice',
    component: () => import('./notices/BusinessNoticeList.vue'),
    meta: { title: { zh: '运营公告', en: 'Announcements' }, keepAlive: true },
  },
  {
    path: '/profile/Integral-exchange',
    name: 'Integral-exchange',
    component: () => import('./flow/IntegralExchange.vue'),
    meta: { title: { zh: '积分兑换', en: 'Exchange points' } },
  },
  {
    path: '/profile/setAddress/:type',
    name: 'profile-setAddress',
    component: () => import('./mall/ProfileSetAddress.vue'),
    meta: { title: { zh: '新增收货地址', en: 'New address' } },
  },
  {
    path: '/profile/address',
    name: 'profile-address',
    component: () => import('./mall/ProfileAddressManage.vue'),
    meta: { title: { zh: '收货地址', en: 'Delivery addresses' } },
  },
  {
    path: '/profile/reward',
    name: 'profile-reward',
    component: () => import('./flow/ProfileMyReward.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/profile/receivedAndGivenReward',
    name: 'profile-receivedAndGivenReward',
    component: () => import('./flow/ProfileReceivedAndGivenReward.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/profile/integralGrade',
    name: 'profile-integralGrade',
    component: () => import('./flow/ProfileIntegralGrade.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/profile/ratingRule',
    name: 'profile-ratingRule',
    component: () => import('./flow/ProfileRatingRule.vue'),
  },
  {
    path: '/rank/:homeConfigId?',
    component: () => import('./rank/RankingPage.vue'),
    meta: { title: { zh: '排行榜', en: 'Rankings' } },
  },
]

/** Its screens as tabs of the home page. */
export const pointsTabs: RouteRecordRaw[] = [
  {
    path: 'integralMall',
    name: 'home-integralMall',
    component: () => import('./mall/IntegralMallIndex.vue'),
    meta: { keepAlive: true, hasOwnHeader: true },
  },
]
