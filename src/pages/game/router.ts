import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    game: NoValues
    gameList: { type: string }
    gameSectionList: { gameId: string }
    gameQuestion: { gameId: string; order: string; type: string; playId?: string }
    /** `gameId`: of the play's record, as in the review. */
    gameFinish: { gameId: string; type: string; status: string; playedGame: string }
    gameReview: { gameId: string }
    gameRank: { type: string; gameId?: string }
    'home-game': NoValues
  }
}

export const gameRouter: RouteRecordRaw[] = [
  {
    path: '/game',
    name: 'game',
    component: () => import('./GameIndex.vue'),
    meta: { title: { zh: '答题游戏', en: 'Quiz game' } },
  },
  {
    path: '/gameList/:type',
    name: 'gameList',
    component: () => import('./GameList.vue'),
    meta: { title: { zh: '游戏列表', en: 'Games' } },
  },
  {
    path: '/gameSectionList/:gameId',
    name: 'gameSectionList',
    component: () => import('./GameSectionList.vue'),
    meta: { title: { zh: '关卡列表', en: 'Levels' } },
  },
  {
    path: '/gameQuestion/:gameId/:order/:type',
    name: 'gameQuestion',
    component: () => import('./GameQuestion.vue'),
    meta: { title: { zh: '答题', en: 'Quiz' } },
  },
  {
    path: '/gameFinish/:gameId/:type/:status',
    name: 'gameFinish',
    component: () => import('./GameFinish.vue'),
    meta: { title: { zh: '答题完成', en: 'Quiz finished' } },
  },
  {
    path: '/gameReview/:gameId',
    name: 'gameReview',
    component: () => import('./GameReview.vue'),
    meta: { title: { zh: '本关回顾', en: 'Level review' } },
  },
  {
    path: '/gameRank/:type/:gameId?',
    name: 'gameRank',
    component: () => import('./GameRank.vue'),
    meta: { title: { zh: '排行榜', en: 'Rankings' } },
  },
]

/** Its screens as tabs of the home page. */
export const gameTabs: RouteRecordRaw[] = [
  {
    path: 'game',
    name: 'home-game',
    component: () => import('./GameIndex.vue'),
    meta: { hasOwnHeader: true },
  },
]
