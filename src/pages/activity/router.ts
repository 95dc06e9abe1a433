import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    'activity-classes-list': NoValues
    'activity-exam-list': NoValues
    'activity-research-list': NoValues
    'activity-genseeList': { status: string }
    activity: NoValues
    'home-gensee': { status: string }
    'home-exam': NoValues
    'home-research': NoValues
    'home-class': NoValues
  }
}

export const activityRouter: RouteRecordRaw[] = [
  {
    path: '/activity/classes/list',
    name: 'activity-classes-list',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  { path: '/activity/exam/list', name: 'activity-exam-list', component: notBuilt },
  { path: '/activity/research/list', name: 'activity-research-list', component: notBuilt },
  {
    path: '/activity/gensee/list/:status',
    name: 'activity-genseeList',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  { path: '/activity', name: 'activity', component: notBuilt, meta: { keepAlive: true } },
]

/** Its screens as tabs of the home page. */
export const activityTabs: RouteRecordRaw[] = [
  {
    path: 'gensee/:status',
    name: 'home-gensee',
    component: notBuilt,
    meta: { title: { zh: '直播', en: 'Live' }, keepAlive: true },
  },
  {
    path: 'exam',
    name: 'home-exam',
    component: notBuilt,
    meta: { title: { zh: '考试', en: 'Exams' }, keepAlive: true },
  },
  {
    path: 'research',
    name: 'home-research',
    component: notBuilt,
    meta: { title: { zh: '调研', en: 'Surveys' }, keepAlive: true },
  },
  {
    path: 'classList',
    name: 'home-class',
    component: notBuilt,
    meta: { title: { zh: '班级', en: 'Classes' }, keepAlive: true },
  },
]
