import { createRouter, createWebHashHistory, type RouteRecordRaw } from 'vue-router'
import { connectRouter, screenProps } from './commons/navigation'
import { accountRouter } from './pages/account/router'
import { activityRouter, activityTabs } from './pages/activity/router'
import { boardRouter } from './pages/board/router'
import { centreRouter, centreTabs } from './pages/centre/router'
import { classRouter } from './pages/class/router'
import { communityRouter, communityTabs } from './pages/community/router'
import { competitionRouter, competitionTabs } from './pages/competition/router'
import { courseRouter, courseTabs } from './pages/course/router'
import { downloadRouter } from './pages/download/router'
import { examRouter } from './pages/exam/router'
import { gameRouter, gameTabs } from './pages/game/router'
import { homeRouter } from './pages/home/router'
import { homeworkRouter } from './pages/homework/router'
import { knowledgeRouter, knowledgeTabs } from './pages/knowledge/router'
import { liveRouter } from './pages/live/router'
import { messageRouter } from './pages/message/router'
import { pathRouter, pathTabs } from './pages/path/router'
import { pointsRouter, pointsTabs } from './pages/points/router'
import { practiceRouter } from './pages/practice/router'
import { recordRouter } from './pages/record/router'
import { searchRouter } from './pages/search/router'
import { surveyRouter } from './pages/survey/router'

const homeTabs = [
  ...courseTabs,
  ...pathTabs,
  ...activityTabs,
  ...knowledgeTabs,
  ...communityTabs,
  ...centreTabs,
  ...competitionTabs,
  ...pointsTabs,
  ...gameTabs,
]

export const routes: RouteRecordRaw[] = [
  { path: '/', redirect: '/home', meta: { auth: false } },
  ...[
    ...accountRouter,
    ...homeRouter(homeTabs),
    ...courseRouter,
    ...pathRouter,
    ...examRouter,
    ...liveRouter,
    ...classRouter,
    ...surveyRouter,
    ...practiceRouter,
    ...activityRouter,
    ...knowledgeRouter,
    ...downloadRouter,
    ...messageRouter,
    ...homeworkRouter,
    ...searchRouter,
    ...communityRouter,
    ...centreRouter,
    ...recordRouter,
    ...competitionRouter,
    ...pointsRouter,
    ...gameRouter,
    ...boardRouter,
  ].map(withValues),
  { path: '/:unknown(.*)*', component: () => import('./components/page/NotFound.vue') },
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
