/*
 * Gives the message centre, a single message, the mentions and the notices their addresses, and
 * declares the values that each needs. The three overview pages set `keepAlive`; the details page,
 * which depends on an id, does not.
 */
import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    message: NoValues
    'message-details-id': { id: string }
    my: NoValues
    notice: NoValues
  }
}

export const messageRouter: RouteRecordRaw[] = [
  {
    path: '/message',
    name: 'message',
    // The import runs only when the route is first visited, so the page stays out of the initial
    // load.
    component: () => import('./HomeMessage.vue'),
    meta: { title: { zh: '消息', en: 'Messages' }, keepAlive: true },
  },
  {
    path: '/message/details/:id',
    name: 'message-details-id',
    component: () => import('./HomeMessageDetails.vue'),
    meta: { title: { zh: '消息详情', en: 'Message' } },
  },
  {
    path: '/my',
    name: 'my',
    component: () => import('./HomeMy.vue'),
    meta: { title: { zh: '@我的', en: 'Mentions' }, keepAlive: true },
  },
  {
    path: '/notice',
    name: 'notice',
    component: () => import('./HomeNotice.vue'),
    meta: { title: { zh: '通知', en: 'Notices' }, keepAlive: true },
  },
]
