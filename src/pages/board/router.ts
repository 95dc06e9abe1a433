/*
 * Ties three screen names to their addresses and components, and adds the values each one takes to
 * the shared `Screens` interface. A name has to read the same in both places, and `id` has to
 * match `:id`.
 */
import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    dashIndex: { id: string }
    dashList: NoValues
    'knowledge-map': NoValues
  }
}

export const boardRouter: RouteRecordRaw[] = [
  { path: '/dashIndex/:id', name: 'dashIndex', component: () => import('./DashIndex.vue') },
  {
    path: '/dashList',
    name: 'dashList',
    component: () => import('./DashList.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/knowledge-map',
    name: 'knowledge-map',
    component: () => import('./graph/KnowledgeMap.vue'),
    meta: { title: { zh: '知识图谱', en: 'Knowledge graph' }, keepAlive: true },
  },
]
