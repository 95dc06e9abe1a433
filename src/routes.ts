import { createRouter, createWebHashHistory, type RouteRecordRaw } from 'vue-router'
import { connectRouter, screenProps } from './commons/navigation'
import { activityRouter } from './pages/activity/router'
import { applyRouter } from './pages/apply/router'
import { askRouter } from './pages/ask/router'
import { dashboardRouter } from './pages/dashboard/router'
import { gameRouter } from './pages/game/router'
import { homeRouter } from './pages/home/router'
import { integralMallRouter } from './pages/integral-mall/router'
import { knowledgeMapRouter } from './pages/knowledge-map/router'
import { knowledgeRouter } from './pages/knowledge/router'
import { lotteryRouter } from './pages/lottery/router'
import { matchRouter } from './pages/match/router'
import { newsRouter } from './pages/news/router'
import { profileRouter } from './pages/profile/router'
import { rankRouter } from './pages/rank/router'
import { recognitionRouter } from './pages/recognition/router'
import { courseRouter } from './pages/study/router'
import { sysRouter } from './pages/sys/router'
import { trainRouter } from './pages/train/router'

export const routes: RouteRecordRaw[] = [
  { path: '/', redirect: '/home', meta: { auth: false } },
  ...[
    ...homeRouter,
    ...courseRouter,
    ...activityRouter,
    ...knowledgeRouter,
    ...askRouter,
    ...profileRouter,
    ...trainRouter,
    ...integralMallRouter,
    ...newsRouter,
    ...rankRouter,
    ...sysRouter,
    ...matchRouter,
    ...gameRouter,
    ...lotteryRouter,
    ...recognitionRouter,
    ...dashboardRouter,
    ...knowledgeMapRouter,
    ...applyRouter,
  ].map(withValues),
  { path: '/:unknown(.*)*', component: () => import('./components/NotFound.vue') },
]

export const router = createRouter({ history: createWebHashHistory(), routes })
connectRouter(router)

/** Every screen gets the values it was opened with as its props. */
function withValues(record: RouteRecordRaw): RouteRecordRaw {
  return {
    ...record,
    props: screenProps,
    ...(record.children && { children: record.children.map(withValues) }),
  } as RouteRecordRaw
}
