import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    'activity-transfer': { id: string }
    'activity-gensee': { id: string }
    'activity-genseeQN': { id: string }
    'activity-create-gensee': { type: string; id: string }
    'activity-gensee-share': { id: string }
  }
}

export const liveRouter: RouteRecordRaw[] = [
  { path: '/activity/gensee/transfer/:id', name: 'activity-transfer', component: notBuilt },
  { path: '/activity/gensee/:id', name: 'activity-gensee', component: () => import('./GenseeMain.vue') },
  { path: '/activity/genseeQN/:id', name: 'activity-genseeQN', component: () => import('./QNRoom.vue') },
  { path: '/activity/gensee/:type/:id', name: 'activity-create-gensee', component: notBuilt },
  {
    path: '/activity/gensee-share/:id',
    name: 'activity-gensee-share',
    component: () => import('./GenseeShare.vue'),
  },
]
