/*
 * Declares the two dashboard screens with the values they take, and shows notBuilt at the route of
 * each.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    dashIndex: { id: string }
    dashList: NoValues
  }
}

export const dashboardRouter: RouteRecordRaw[] = [
  { path: '/dashIndex/:id', name: 'dashIndex', component: notBuilt },
  { path: '/dashList', name: 'dashList', component: notBuilt, meta: { keepAlive: true } },
]
