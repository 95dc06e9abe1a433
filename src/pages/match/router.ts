/*
 * Gives the competition screens their addresses and adds their names to `Screens`, so that the
 * values declared for a name match the parameters in its path. All routes show `notBuilt`; those
 * for the index, the detail page and the two lists of works also set `keepAlive`.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    'match-index': NoValues
    'match-detail': { id: string }
    'match-reply': { id: string }
    'match-awardWorks': { id: string }
    'match-prizeList': { id: string }
    'match-worksList': { id: string }
    'match-worksDetail': { id: string }
    /**
     * Shares the prefix `/match/reply/` with `match-reply`, but the number of segments keeps them
     * apart: `/match/reply/7` fits `match-reply`, while `/match/reply/3/Hello/7/2` fits this one.
     * An empty title would leave a required parameter without a value, which vue-router refuses.
     */
    matchReply: { commentId: string; title: string; businessId: string; businessType: string }
  }
}

export const matchRouter: RouteRecordRaw[] = [
  {
    path: '/match/index',
    name: 'match-index',
    component: notBuilt,
    meta: { title: { zh: '赛事', en: 'Competitions' }, keepAlive: true },
  },
  {
    path: '/match/detail/:id',
    name: 'match-detail',
    component: notBuilt,
    meta: { title: { zh: '赛事详情', en: 'Competition' }, keepAlive: true },
  },
  {
    path: '/match/reply/:id',
    name: 'match-reply',
    component: notBuilt,
    meta: { title: { zh: '参与讨论', en: 'Join the discussion' } },
  },
  {
    path: '/match/awardWorks/:id',
    name: 'match-awardWorks',
    component: notBuilt,
    meta: { title: { zh: '获奖作品', en: 'Winning works' }, keepAlive: true },
  },
  {
    path: '/match/prizeList/:id',
    name: 'match-prizeList',
    component: notBuilt,
    meta: { title: { zh: '奖品展示', en: 'Prizes' } },
  },
  {
    path: '/match/worksList/:id',
    name: 'match-worksList',
    component: notBuilt,
    meta: { title: { zh: '作品展示', en: 'Works' }, keepAlive: true },
  },
  {
    path: '/match/worksDetail/:id',
    name: 'match-worksDetail',
    component: notBuilt,
    meta: { title: { zh: '作品详情', en: 'Work' } },
  },
  {
    path: '/match/reply/:commentId/:title/:businessId/:businessType',
    name: 'matchReply',
    component: notBuilt,
    meta: { title: { zh: '讨论详情', en: 'Discussion' } },
  },
]
