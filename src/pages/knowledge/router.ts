import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    konwledge: NoValues
    'knowledge-detail-index': { id: string; courseType?: boolean; auditStatus?: number }
    'knowledge-url': NoValues
    'add-knowledge': NoValues
    'select-knowledge-category': NoValues
    'select-knowledge-tags': NoValues
    'select-knowledge-description': NoValues
    knowledgeCustomTag: NoValues
  }
}

export const knowledgeRouter: RouteRecordRaw[] = [
  { path: '/knowledge', name: 'konwledge', component: notBuilt, meta: { keepAlive: true } },
  {
    path: '/knowledge/detail/:id',
    name: 'knowledge-detail-index',
    component: notBuilt,
    meta: { content: 'pdf' },
  },
  { path: '/knowledgeUrl', name: 'knowledge-url', component: notBuilt },
  { path: '/knowledge/add-knowledge', name: 'add-knowledge', component: notBuilt, meta: { keepAlive: true } },
  {
    path: '/knowledge/select-knowledge-category',
    name: 'select-knowledge-category',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  {
    path: '/knowledge/select-knowledge-tags',
    name: 'select-knowledge-tags',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  {
    path: '/knowledge/select-knowledge-description',
    name: 'select-knowledge-description',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  {
    path: '/knowledge/knowledge-custom-tag',
    name: 'knowledgeCustomTag',
    component: notBuilt,
    meta: { keepAlive: true },
  },
]
