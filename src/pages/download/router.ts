/*
 * Adds the downloads page and the offline study page to the app's screens, and gives each a route
 * under the same name as its entry in Screens.
 */
import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    'profile-myDownload': NoValues
    'profile-offline': {
      url: string
      id: string
      type: 'course' | 'knowledge' | 'none'
      resType: string
      noTimeFlag: boolean
      /** Of a file that isn't among the downloads. */
      name?: string
    }
  }
}

export const downloadRouter: RouteRecordRaw[] = [
  {
    path: '/profile/myDownload',
    name: 'profile-myDownload',
    // Vue Router calls this on the first visit, so the page loads only then.
    component: () => import('./ProfileDownloadIndex.vue'),
    meta: { title: { zh: '我的下载', en: 'Downloads' } },
  },
  {
    path: '/profile/offline',
    name: 'profile-offline',
    component: () => import('./ProfileOfflineOfflinePage.vue'),
    meta: { title: { zh: '离线学习', en: 'Offline study' } },
  },
]
