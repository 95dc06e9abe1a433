/*
 * Gives the practice screens their addresses and types the values each one is opened with. Each
 * screen's code is loaded by its own dynamic import, at the first visit.
 */
import type { RouteRecordRaw } from 'vue-router'
import type { PracticeFrom } from '@/api/practice'
import type { PracticeMode } from '@/store/practice/practice'

declare module '@/commons/navigation/screens' {
  interface Screens {
    'exam-practice-index': NoValues
    'exam-practice-wrong': NoValues
    'exam-practice-write': { from: PracticeFrom; id: string; type: PracticeMode }
    /** `qId`: the practice's id, `uId`: the learner's. */
    'exam-practice-dashboard': { from: PracticeFrom; qId: string; uId: string }
  }
}

/**
 * The params after the colons bear the same names as the keys in `Screens`, so a rename has to be
 * made in both. None is optional: the dashboard can't be reached without `from`, `qId` and `uId`.
 */
export const practiceRouter: RouteRecordRaw[] = [
  {
    path: '/exam/practice/index',
    name: 'exam-practice-index',
    component: () => import('./PracticeIndex.vue'),
  },
  {
    path: '/exam/practice/wrong',
    name: 'exam-practice-wrong',
    component: () => import('./PracticeWrong.vue'),
  },
  {
    path: '/exam/practice/write/:from/:id/:type',
    name: 'exam-practice-write',
    component: () => import('./PracticeWrite.vue'),
  },
  {
    path: '/exam/practice/dashboard/:from/:qId/:uId',
    name: 'exam-practice-dashboard',
    component: () => import('./PracticeDashboard.vue'),
  },
]
