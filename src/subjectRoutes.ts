/*
 * Joins the route records of the subject areas under `./pages` into two flat lists. Each area's
 * `router` module hands over arrays, which are spread here when the module loads: the arrays are
 * copied, the route records in them are shared. Nine areas give tabs as well as routes, so an area
 * of that kind needs an entry in both lists.
 */
import type { RouteRecordRaw } from 'vue-router'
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

/** Screens that a firm can make tabs of the home page. */
export const homeTabs: RouteRecordRaw[] = [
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

/**
 * Areas without tabs, such as exam or live, stand only here. vue-router ranks paths by how
 * specific they are; the order of this list decides only between paths of equal rank.
 */
export const subjectRoutes: RouteRecordRaw[] = [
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
]
