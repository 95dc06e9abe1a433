import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    fullSearch: { type: string }
  }
}

export const searchRouter: RouteRecordRaw[] = [
  {
    path: '/fullSearch/:type',
    name: 'fullSearch',
    component: notBuilt,
    meta: { keepAlive: true, auth: false },
  },
]
