/*
 * Declares the learner's profile screens twice over: as names for typed navigation, and as routes
 * that load their components on demand. The two lists are tied together by the route names, so a
 * new screen needs an entry in both. Nearly all routes ask to be kept alive; the study bill and
 * the external activities don't, and the bill alone has a guard before it.
 */
import type { RouteRecordRaw } from 'vue-router'

/**
 * This merges into the existing Screens interface, because the import above makes the file a
 * module. NoValues needs no import, as an augmentation sees the names of the module it extends.
 */
declare module '@/commons/navigation/screens' {
  interface Screens {
    'profile-mytasks': NoValues
    'profile-mystudybill': NoValues
    'profile-mycourse': NoValues
    'profile-mysubject': NoValues
    'profile-myknowledge': NoValues
    'profile-mygensee': NoValues
    'profile-myexam': NoValues
    'profile-mycert': NoValues
    'profile-mypellow': NoValues
    'profile-myresearch': NoValues
    'profile-myclass': NoValues
    'profile-externalaCtivity': NoValues
  }
}

/**
 * The names must match the keys of Screens letter for letter, the capital C of externalaCtivity
 * included. The compiler doesn't compare them, since a RouteRecordRaw takes any string as its
 * name.
 */
export const recordRouter: RouteRecordRaw[] = [
  {
    path: '/profile/mytasks',
    name: 'profile-mytasks',
    component: () => import('./ProfileMyTasks.vue'),
    meta: { title: { zh: '我的任务', en: 'My tasks' }, keepAlive: true },
  },
  {
    path: '/profile/mystudybill',
    name: 'profile-mystudybill',
    component: () => import('./bill/MyStudyBill.vue'),
    // The guard is imported when somebody first enters, which keeps its code out of the initial
    // bundle. What enterStudyBill returns goes back to the router, so it can let the visit pass,
    // redirect it or stop it.
    beforeEnter: async (to, from) => (await import('./bill/enterStudyBill')).enterStudyBill(to, from),
    meta: { title: { zh: '我的学习账单', en: 'My study bill' } },
  },
  {
    path: '/profile/mycourse',
    name: 'profile-mycourse',
    component: () => import('./ProfileMyCourse.vue'),
    meta: { title: { zh: '我的课程', en: 'My courses' }, keepAlive: true },
  },
  {
    path: '/profile/mysubject',
    name: 'profile-mysubject',
    component: () => import('./ProfileMySubject.vue'),
    meta: { title: { zh: '我的专题', en: 'My learning paths' }, keepAlive: true },
  },
  {
    path: '/profile/myknowledge',
    name: 'profile-myknowledge',
    component: () => import('./ProfileMyKnowledge.vue'),
    meta: { title: { zh: '我的知识', en: 'My knowledge' }, keepAlive: true },
  },
  {
    path: '/profile/mygensee',
    name: 'profile-mygensee',
    component: () => import('./ProfileMyGensee.vue'),
    meta: { title: { zh: '我的直播', en: 'My live broadcasts' }, keepAlive: true },
  },
  {
    path: '/profile/myexam',
    name: 'profile-myexam',
    component: () => import('./ProfileMyExam.vue'),
    meta: { title: { zh: '我的考试', en: 'My exams' }, keepAlive: true },
  },
  {
    path: '/profile/mycert',
    name: 'profile-mycert',
    component: () => import('./cert/ProfileMyCert.vue'),
    meta: { title: { zh: '我的证书', en: 'My certificates' }, keepAlive: true },
  },
  {
    path: '/profile/mypellow',
    name: 'profile-mypellow',
    component: () => import('./ProfileMyPellow.vue'),
    meta: { title: { zh: '我的Pellow', en: 'My Pellow' }, keepAlive: true },
  },
  {
    path: '/profile/myresearch',
    name: 'profile-myresearch',
    component: () => import('./ProfileMyResearch.vue'),
    meta: { title: { zh: '我的调研', en: 'My surveys' }, keepAlive: true },
  },
  {
    path: '/profile/myclass',
    name: 'profile-myclass',
    component: () => import('./ProfileMyClass.vue'),
    meta: { title: { zh: '我的班级', en: 'My classes' }, keepAlive: true },
  },
  {
    path: '/profile/externalaCtivity',
    name: 'profile-externalaCtivity',
    component: () => import('./ExternalActivityList.vue'),
    meta: { title: { zh: '外部活动', en: 'External activities' } },
  },
]
