import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    'activity-exam': { type: string; id: string }
    'exam-markpaper': { id: string; item?: object }
    'activity-classes-list': NoValues
    'activity-exam-list': NoValues
    'activity-basic-exam': { id: string }
    'activity-apply-info': { examId: string; signId: string; needAudit?: boolean }
    'activity-research-list': NoValues
    'activity-research': {
      type: string
      id: string
      businessId: string
      isActivityResearch?: boolean
      resType?: string
      index?: number
    }
    'activity-research-main': { id: string; businessId: string }
    'activity-genseeList': { status: string }
    'activity-transfer': { id: string }
    'activity-gensee': { id: string }
    'activity-genseeQN': { id: string }
    'activity-create-gensee': { type: string; id: string }
    activity: NoValues
    'activity-gensee-share': { id: string }
    'exam-practice-index': NoValues
    'exam-practice-wrong': NoValues
    'exam-practice-write': { from: string; id: string; type: string }
    'exam-practice-dashboard': { from: string; qId: string; uId: string }
  }
}

export const activityRouter: RouteRecordRaw[] = [
  { path: '/activity/exam/:type/:id', name: 'activity-exam', component: notBuilt },
  { path: '/activity/exam-markpaper/:id', name: 'exam-markpaper', component: notBuilt },
  {
    path: '/activity/classes/list',
    name: 'activity-classes-list',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  { path: '/activity/exam/list', name: 'activity-exam-list', component: notBuilt },
  { path: '/activity/basic/exam/:id', name: 'activity-basic-exam', component: notBuilt },
  { path: '/activity/apply/:examId/:signId', name: 'activity-apply-info', component: notBuilt },
  { path: '/activity/research/list', name: 'activity-research-list', component: notBuilt },
  { path: '/activity/research/:type/:id/:businessId', name: 'activity-research', component: notBuilt },
  { path: '/activity/research/:id/:businessId', name: 'activity-research-main', component: notBuilt },
  {
    path: '/activity/gensee/list/:status',
    name: 'activity-genseeList',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  { path: '/activity/gensee/transfer/:id', name: 'activity-transfer', component: notBuilt },
  { path: '/activity/gensee/:id', name: 'activity-gensee', component: notBuilt },
  { path: '/activity/genseeQN/:id', name: 'activity-genseeQN', component: notBuilt },
  { path: '/activity/gensee/:type/:id', name: 'activity-create-gensee', component: notBuilt },
  { path: '/activity', name: 'activity', component: notBuilt, meta: { keepAlive: true } },
  { path: '/activity/gensee-share/:id', name: 'activity-gensee-share', component: notBuilt },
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
