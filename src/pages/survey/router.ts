import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    'activity-research': {
      type: string
      id: string
      businessId: string
      isActivityResearch?: boolean
      resType?: string
      index?: number
    }
    'activity-research-main': { id: string; businessId: string }
  }
}

export const surveyRouter: RouteRecordRaw[] = [
  { path: '/activity/research/:type/:id/:businessId', name: 'activity-research', component: notBuilt },
  { path: '/activity/research/:id/:businessId', name: 'activity-research-main', component: notBuilt },
]
