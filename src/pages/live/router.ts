/*
 * Types the parameters of the live screens and maps their paths to pages that load on demand,
 * except for the transfer path, which redirects.
 */
import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    'activity-transfer': { id: string }
    'activity-gensee': { id: string }
    'activity-genseeQN': { id: string }
    'activity-create-gensee': { type: string; id: string }
    'activity-gensee-share': { id: string }
  }
}

export const liveRouter: RouteRecordRaw[] = [
  // Links from outside lead here.
  {
    path: '/activity/gensee/transfer/:id',
    name: 'activity-transfer',
    // The empty query is needed: vue-router would otherwise carry the link's own query along.
    redirect: ({ params }) => ({ name: 'activity-genseeQN', params, query: {} }),
  },
  { path: '/activity/gensee/:id', name: 'activity-gensee', component: () => import('./GenseeMain.vue') },
  { path: '/activity/genseeQN/:id', name: 'activity-genseeQN', component: () => import('./QNRoom.vue') },
  {
    path: '/activity/gensee/:type/:id',
    name: 'activity-create-gensee',
    // Transfer links fit this pattern too, but vue-router ranks a static segment above a
    // parameter.
    component: () => import('./CreateGensee.vue'),
  },
  {
    path: '/activity/gensee-share/:id',
    name: 'activity-gensee-share',
    component: () => import('./GenseeShare.vue'),
  },
]
