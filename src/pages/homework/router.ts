import type { RouteRecordRaw } from 'vue-router'
import type { WorkText } from './workText'

declare module '@/commons/navigation/screens' {
  interface Screens {
    agency: NoValues
    workDetails: { id: string; taskId: string }
    score: { id: string; hasList?: boolean }
    workEdit: { taskId: string; handedIn?: WorkText }
  }
}

export const homeworkRouter: RouteRecordRaw[] = [
  {
    path: '/agency',
    name: 'agency',
    component: () => import('./HomeAgency.vue'),
    meta: { title: { zh: '待办', en: 'To do' }, keepAlive: true },
  },
  {
    path: '/workDetails/:id/:taskId',
    name: 'workDetails',
    component: () => import('./HomeWorkDetails.vue'),
    meta: { title: { zh: '作业详情', en: 'Homework' } },
  },
  { path: '/score/:id', name: 'score', component: () => import('./HomeWorkScore.vue') },
  {
    path: '/workEdit/:taskId',
    name: 'workEdit',
    component: () => import('./HomeWorkEdit.vue'),
    meta: { title: { zh: '提交作业', en: 'Hand in homework' } },
  },
]
