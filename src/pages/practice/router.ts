import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    'exam-practice-index': NoValues
    'exam-practice-wrong': NoValues
    'exam-practice-write': { from: string; id: string; type: string }
    'exam-practice-dashboard': { from: string; qId: string; uId: string }
  }
}

export const practiceRouter: RouteRecordRaw[] = [
  { path: '/exam/practice/index', name: 'exam-practice-index', component: notBuilt, meta: { isWrite: true } },
  { path: '/exam/practice/wrong', name: 'exam-practice-wrong', component: notBuilt, meta: { isWrite: true } },
  { path: '/exam/practice/write/:from/:id/:type', name: 'exam-practice-write', component: notBuilt },
  {
    path: '/exam/practice/dashboard/:from/:qId/:uId',
    name: 'exam-practice-dashboard',
    component: notBuilt,
    meta: { isWrite: true },
  },
]
