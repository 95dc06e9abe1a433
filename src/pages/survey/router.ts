import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    'activity-research': {
      /** "detail": the paper of the survey `id`. "answer": what was answered, by the id of its record. */
      type: string
      id: string
      /** "0": it belongs to no class, course ... */
      businessId: string
    }
    'activity-research-main': { id: string; businessId: string }
  }
}

export const surveyRouter: RouteRecordRaw[] = [
  {
    path: '/activity/research/:type/:id/:businessId',
    name: 'activity-research',
    component: () => import('./SurveyPage.vue'),
    meta: { title: { zh: '调研', en: 'Survey' } },
  },
  {
    path: '/activity/research/:id/:businessId',
    name: 'activity-research-main',
    component: () => import('./SurveyDetail.vue'),
    meta: { title: { zh: '调研详情', en: 'Survey' } },
  },
]
