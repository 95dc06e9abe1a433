import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    workDetails: { id: string; taskId: string }
    score: { id: string }
    workEdit: { taskId: string }
  }
}

export const homeworkRouter: RouteRecordRaw[] = [
  {
    path: '/workDetails/:id/:taskId',
    name: 'workDetails',
    component: notBuilt,
    meta: { title: { zh: '作业详情', en: 'Assignment' } },
  },
  { path: '/score/:id', name: 'score', component: notBuilt },
  {
    path: '/workEdit/:taskId',
    name: 'workEdit',
    component: notBuilt,
    meta: { title: { zh: '提交作业', en: 'Hand in assignment' } },
  },
]
