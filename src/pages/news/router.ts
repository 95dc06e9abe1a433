/*
 * Declares two news screens that differ only in name and path: both take an id, share title and
 * `keepAlive`, and show `notBuilt`.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    news: { id: string }
    'business-news': { id: string }
  }
}

export const newsRouter: RouteRecordRaw[] = [
  {
    path: '/news/:id',
    name: 'news',
    component: notBuilt,
    meta: { title: { zh: '新闻资讯', en: 'News' }, keepAlive: true },
  },
  {
    path: '/business-news/:id',
    name: 'business-news',
    component: notBuilt,
    meta: { title: { zh: '新闻资讯', en: 'News' }, keepAlive: true },
  },
]
