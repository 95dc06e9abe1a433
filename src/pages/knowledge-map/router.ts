/*
 * Adds the route of the knowledge graph and its typed screen name, which takes no values and must
 * match the route's `name`.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    'knowledge-map': NoValues
  }
}

export const knowledgeMapRouter: RouteRecordRaw[] = [
  {
    path: '/knowledge-map',
    name: 'knowledge-map',
    component: notBuilt,
    meta: { title: { zh: '知识图谱', en: 'Knowledge graph' }, keepAlive: true },
  },
]
