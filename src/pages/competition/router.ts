import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    'home-match-index': NoValues
    'match-index': NoValues
    'match-detail': { id: string }
    'match-reply': { id: string }
    'match-awardWorks': { id: string }
    'match-prizeList': { id: string }
    'match-worksList': { id: string }
    'match-worksDetail': { id: string }
    matchReply: { commentId: string; title: string; businessId: string; businessType: string }
    'profile-mymatch': NoValues
    'profile-myjudges': NoValues
    'profile-myworks': NoValues
    'profile-editworks': { id: string }
    'profile-matchlist': NoValues
    'profile-scoretab': { id: string; tabId?: string; processWorksId?: string; judgesOnce?: boolean }
    'profile-scorenum': { businessId: string; type: string; judgesOnce: boolean }
  }
}

export const competitionRouter: RouteRecordRaw[] = [
  {
    path: '/match/index',
    name: 'match-index',
    component: () => import('./MatchIndex.vue'),
    meta: { title: { zh: '赛事', en: 'Matches' }, keepAlive: true },
  },
  {
    path: '/match/detail/:id',
    name: 'match-detail',
    component: () => import('./MatchDetail.vue'),
    meta: { title: { zh: '赛事详情', en: 'Match' }, keepAlive: true },
  },
  {
    path: '/match/reply/:id',
    name: 'match-reply',
    component: () => import('./MatchReply.vue'),
    meta: { title: { zh: '参与讨论', en: 'Join the discussion' } },
  },
  {
    path: '/match/awardWorks/:id',
    name: 'match-awardWorks',
    component: () => import('./MatchAwardWorks.vue'),
    meta: { title: { zh: '获奖作品', en: 'Winning works' }, keepAlive: true },
  },
  {
    path: '/match/prizeList/:id',
    name: 'match-prizeList',
    component: () => import('./MatchPrizeList.vue'),
    meta: { title: { zh: '奖品展示', en: 'Prizes' } },
  },
  {
    path: '/match/worksList/:id',
    name: 'match-worksList',
    component: () => import('./MatchWorksList.vue'),
    meta: { title: { zh: '作品展示', en: 'Works' }, keepAlive: true },
  },
  {
    path: '/match/worksDetail/:id',
    name: 'match-worksDetail',
    component: () => import('./MatchWorkDetail.vue'),
    meta: { title: { zh: '作品详情', en: 'Work' }, keepAlive: true },
  },
  {
    path: '/match/reply/:commentId/:title/:businessId/:businessType',
    name: 'matchReply',
    component: () => import('@/components/comment/CReplyList.vue'),
    meta: { title: { zh: '讨论详情', en: 'Discussion' } },
  },
  {
    path: '/profile/mymatch',
    name: 'profile-mymatch',
    component: () => import('./own/ProfileMyMatchIndex.vue'),
    meta: { title: { zh: '我的竞赛', en: 'Matches' } },
  },
  {
    path: '/profile/myjudges',
    name: 'profile-myjudges',
    component: () => import('./jury/ProfileJudgesMyJudges.vue'),
    meta: { title: { zh: '我是评委', en: 'Judging' }, keepAlive: true },
  },
  {
    path: '/profile/myworks',
    name: 'profile-myworks',
    component: () => import('./own/ProfileMyMatchMyWorks.vue'),
    meta: { title: { zh: '我的作品', en: 'My works' }, keepAlive: true },
  },
  {
    path: '/profile/editworks/:id',
    name: 'profile-editworks',
    component: () => import('./own/ProfileMyMatchEditWorks.vue'),
    meta: { title: { zh: '编辑作品', en: 'Edit work' } },
  },
  {
    path: '/profile/matchlist',
    name: 'profile-matchlist',
    component: () => import('./own/ProfileMyMatchMatchList.vue'),
    meta: { title: { zh: '我的赛事', en: 'My matches' }, keepAlive: true },
  },
  {
    path: '/profile/scoretab/:id/:tabId?',
    name: 'profile-scoretab',
    component: () => import('./jury/ProfileJudgesScore.vue'),
    meta: { title: { zh: '评分表评分', en: 'Score table' } },
  },
  {
    path: '/profile/scoreNum/:businessId/:type/:judgesOnce',
    name: 'profile-scorenum',
    component: () => import('./jury/ProfileMymatchScoreNum.vue'),
    meta: { title: { zh: '评委评分', en: 'Judge score' }, flags: ['judgesOnce'] },
  },
]

/** Its screens as tabs of the home page. */
export const competitionTabs: RouteRecordRaw[] = [
  {
    path: 'match/index',
    name: 'home-match-index',
    component: () => import('./MatchIndex.vue'),
    meta: { keepAlive: true },
  },
]
