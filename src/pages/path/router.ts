import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    'home-subject': NoValues
    'study-subject-list': NoValues
    'subject-detail-index': { id: string; type?: number; isRequired?: boolean; sourceId?: string }
    'subject-detail-game': { id: string }
    'subject-photo-album': NoValues
    'subject-details-download': { id: string; name: string; type: string }
    'resources-subject-index': { orgId: string; resourceId: string; token: string }
    StaticLink: { id: string }
  }
}

export const pathRouter: RouteRecordRaw[] = [
  {
    path: '/study/subject/index',
    name: 'study-subject-list',
    component: () => import('./StudySubjectList.vue'),
    meta: { title: { zh: '专题', en: 'Learning paths' }, keepAlive: true },
  },
  {
    path: '/study/subject/detail/:id',
    name: 'subject-detail-index',
    component: () => import('./StudySubject.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/study/subject/game/:id',
    name: 'subject-detail-game',
    component: () => import('./SubjectGame.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/study/subject/album',
    name: 'subject-photo-album',
    component: () => import('./SubjectAlbum.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/study/subject/download/:id/:name/:type',
    name: 'subject-details-download',
    component: () => import('./PdfDownload.vue'),
    meta: { title: { zh: '资料下载', en: 'Files' }, keepAlive: true, content: 'pdf' },
  },
  {
    path: '/study/subject/outDetail/:orgId/:resourceId/:token',
    name: 'resources-subject-index',
    component: () => import('./OutsideSubject.vue'),
    meta: { keepAlive: true },
  },
  { path: '/subject/static-link/:id', name: 'StaticLink', component: () => import('./StaticLink.vue') },
]

/** Its screens as tabs of the home page. */
export const pathTabs: RouteRecordRaw[] = [
  {
    path: 'subject',
    name: 'home-subject',
    component: () => import('./StudySubjectList.vue'),
    meta: { title: { zh: '专题', en: 'Learning paths' }, keepAlive: true },
  },
]
