/*
 * Registers the screens around `/ask`, with the values each one needs. The `Screens` entries give
 * those values their types, and the routes put them into the path, so the keys of an entry and the
 * `:` segments of its route must be the same. All routes show `notBuilt` for now; their `meta`
 * differs in title, in being kept alive and in content.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    ask: NoValues
    /**
     * Values travel as segments of the path, so they are strings, numbers and flags included.
     */
    topicSquare: { pushType: string }
    topicDetails: { id: string }
    putQuestion: { handleFlag: string; typeFlag: string }
    /**
     * The spelling is part of the key, the path and the route name alike; a change must reach all
     * three and whoever navigates there.
     */
    writeArticl: { handleFlag: string; typeFlag: string }
    /**
     * None of the segments is optional: without all three values the router can't build the path.
     */
    share: { handleFlag: string; id: string; type: string }
    tabelManage: NoValues
    customTag: NoValues
    tagSearch: { searchType: string }
    expertDetails: { id: string }
    qDetails: { id: string; type: string }
    sendMessage: { id: string; type: string; from: string }
    dDetails: { id: string; type: string }
    /**
     * The name has capitals although the path is `/askfiler`. Names are matched exactly, so
     * navigation needs this form.
     */
    AskFiler: { id: string; type: string }
    reward: NoValues
    subscribeSummary: NoValues
  }
}

export const askRouter: RouteRecordRaw[] = [
  {
    path: '/ask',
    name: 'ask',
    component: notBuilt,
    meta: { title: { zh: 'Murmel', en: 'Murmel' }, keepAlive: true },
  },
  {
    path: '/topicSquare/:pushType',
    name: 'topicSquare',
    component: notBuilt,
    meta: { title: { zh: '话题广场', en: 'Topics' }, keepAlive: true },
  },
  {
    path: '/topicDetails/:id',
    name: 'topicDetails',
    component: notBuilt,
    meta: { title: { zh: '话题详情', en: 'Topic' }, keepAlive: true },
  },
  { path: '/putQuestion/:handleFlag/:typeFlag', name: 'putQuestion', component: notBuilt },
  { path: '/writeArticl/:handleFlag/:typeFlag', name: 'writeArticl', component: notBuilt },
  { path: '/share/:handleFlag/:id/:type', name: 'share', component: notBuilt },
  { path: '/tabelManage', name: 'tabelManage', component: notBuilt },
  { path: '/customTag', name: 'customTag', component: notBuilt },
  { path: '/tagSearch/:searchType', name: 'tagSearch', component: notBuilt },
  {
    path: '/expertDetails/:id',
    name: 'expertDetails',
    component: notBuilt,
    meta: { title: { zh: '专家详情', en: 'Expert' }, keepAlive: true },
  },
  {
    path: '/qDetails/:id/:type',
    name: 'qDetails',
    component: notBuilt,
    meta: { title: { zh: '问题详情', en: 'Question' }, keepAlive: true },
  },
  { path: '/sendMessage/:id/:type/:from', name: 'sendMessage', component: notBuilt },
  {
    path: '/dDetails/:id/:type',
    name: 'dDetails',
    component: notBuilt,
    meta: { title: { zh: '讨论详情', en: 'Discussion' } },
  },
  {
    path: '/askfiler/:id/:type',
    name: 'AskFiler',
    component: notBuilt,
    meta: { keepAlive: true, content: 'pdf' },
  },
  { path: '/reward', name: 'reward', component: notBuilt },
  { path: '/subscribeSummary', name: 'subscribeSummary', component: notBuilt },
]
