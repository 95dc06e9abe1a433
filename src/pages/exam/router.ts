import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    /** `type`: "answer-paper" to sit the exam, "score-detail" its result, "answer-records" one attempt by its own id. */
    'activity-exam': {
      type: string
      id: string
      isPreview?: boolean
      /** Stands there first. */ name?: string
    }
    /** `id`: of the attempt. */
    'exam-markpaper': { id: string }
    'activity-basic-exam': { id: string }
    'activity-apply-info': { examId: string; signId: string; needAudit?: boolean }
  }
}

export const examRouter: RouteRecordRaw[] = [
  { path: '/activity/exam/:type/:id', name: 'activity-exam', component: () => import('./ActivityExam.vue') },
  {
    path: '/activity/exam-markpaper/:id',
    name: 'exam-markpaper',
    component: () => import('./ExamMarking.vue'),
    meta: { title: { zh: '评卷', en: 'Marking' } },
  },
  {
    path: '/activity/basic/exam/:id',
    name: 'activity-basic-exam',
    component: () => import('./ActivityExamBasic.vue'),
    meta: { title: { zh: '考试详情', en: 'Exam' } },
  },
  {
    path: '/activity/apply/:examId/:signId',
    name: 'activity-apply-info',
    component: () => import('./ActivitySigninfo.vue'),
    meta: { title: { zh: '个人信息', en: 'Apply' } },
  },
]
