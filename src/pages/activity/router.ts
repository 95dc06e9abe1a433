/*
 * Registers the activity screens in two sets: `activityRouter` gives them addresses of their own,
 * and `activityTabs` offers the four lists again inside the home page. Both sets load the same
 * components, so a change to a list shows in both places. The names differ because a route name
 * must be unique in the router. The paths of the tabs have no leading slash, as they are meant to
 * be children of another route and continue its path.
 */
import type { RouteRecordRaw } from 'vue-router'

/**
 * Merges these names into the shared `Screens` type; each must equal the `name` of a route below.
 * `status` is a string because the router reads it from the path as text.
 */
declare module '@/commons/navigation/screens' {
  interface Screens {
    /** With the query `ftwofId`, only the classes behind that item of a learning path. */
    'activity-classes-list': NoValues
    'activity-exam-list': NoValues
    /** With the query `classId`, the evaluations of that class. */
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
    component: () => import('./ActivityClassList.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/activity/exam/list',
    name: 'activity-exam-list',
    component: () => import('./ActivityExamList.vue'),
  },
  {
    path: '/activity/research/list',
    name: 'activity-research-list',
    component: () => import('./ActivityResearchResearchList.vue'),
  },
  {
    path: '/activity/gensee/list/:status',
    name: 'activity-genseeList',
    // `status` is a required part of the path: /activity/gensee/list/2 gives "2", while the
    // address without it doesn't match this route.
    component: () => import('./GenseeList.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/activity',
    name: 'activity',
    component: () => import('./ActivityHome.vue'),
    meta: { keepAlive: true },
  },
]

/** Its screens as tabs of the home page. */
export const activityTabs: RouteRecordRaw[] = [
  {
    path: 'gensee/:status',
    name: 'home-gensee',
    // Shows the same list as `activity-genseeList` and needs `status` in its path just the same,
    // so both names ask for it in `Screens`.
    component: () => import('./GenseeList.vue'),
    meta: { title: { zh: '直播', en: 'Live' }, keepAlive: true },
  },
  {
    path: 'exam',
    name: 'home-exam',
    component: () => import('./ActivityExamList.vue'),
    meta: { title: { zh: '考试', en: 'Exams' }, keepAlive: true },
  },
  {
    path: 'research',
    name: 'home-research',
    component: () => import('./ActivityResearchResearchList.vue'),
    meta: { title: { zh: '调研', en: 'Surveys' }, keepAlive: true },
  },
  {
    path: 'classList',
    name: 'home-class',
    component: () => import('./ActivityClassList.vue'),
    meta: { title: { zh: '班级', en: 'Classes' }, keepAlive: true },
  },
]
