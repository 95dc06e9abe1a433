/*
 * Registers the full search, loaded on demand, kept alive and with auth set to false.
 */
import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    fullSearch: { type: string }
  }
}

export const searchRouter: RouteRecordRaw[] = [
  {
    path: '/fullSearch/:type',
    name: 'fullSearch',
    component: () => import('./FullSearch.vue'),
    meta: { keepAlive: true, auth: false },
  },
]
