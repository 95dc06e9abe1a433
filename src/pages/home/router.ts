import type { NavigationGuardWithThis, RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    home: NoValues
    'home-index': NoValues
    'business-home': NoValues
    'home-new': { id: string }
    'home-jump-out': { address: string }
    discovery: NoValues
    'home-more-type': { type: string; id: string; title?: string }
    feedBack: NoValues
    qrScan: NoValues
    newDetails: { id: string }
    articleTemplate: { id: string }
    'jumpOut-address': { address: string }
    transfer: NoValues
    newAndHotList: NoValues
    partyschool: NoValues
    teacherList: { moduleConfigId: string }
    news: { id: string }
    'business-news': { id: string }
  }
}

/** Few visits follow such a link. */
const openOutsidePage: NavigationGuardWithThis<undefined> = async (to, from) =>
  (await import('./outsidePage')).openOutsidePage(to, from)

export const homeRouter: RouteRecordRaw[] = [
  {
    path: '/home',
    name: 'home',
    component: () => import('./HomeView.vue'),
    meta: { keepAlive: true },
    children: [
      {
        path: '',
        name: 'home-index',
        component: () => import('./HomeIndex.vue'),
        meta: { title: { zh: '首页', en: 'Home' }, keepAlive: true },
      },
      {
        path: '/business-home',
        name: 'business-home',
        component: () => import('./BusinessHome.vue'),
        meta: { title: { zh: '业务首页', en: 'Business home' }, keepAlive: true },
      },
      {
        path: 'new/:id',
        name: 'home-new',
        component: () => import('./NewsList.vue'),
        meta: { title: { zh: '新闻', en: 'News' }, keepAlive: true },
      },
      { path: 'jumpOut/:address', name: 'home-jump-out', beforeEnter: openOutsidePage, children: [] },
      {
        path: 'discovery',
        name: 'discovery',
        component: () => import('./HomeDiscovery.vue'),
        meta: { keepAlive: true, hasOwnHeader: true },
      },
    ],
  },
  {
    path: '/home/more/:type/:id',
    name: 'home-more-type',
    component: () => import('./HomeMore.vue'),
    meta: { keepAlive: true, auth: false },
  },
  { path: '/qrScan', name: 'qrScan', component: () => import('./QrScan.vue'), meta: { auth: false } },
  { path: '/feedBack', name: 'feedBack', component: () => import('./HomeFeedBack.vue') },
  {
    path: '/newDetails/:id',
    name: 'newDetails',
    component: () => import('./HomeNewDetails.vue'),
    meta: { title: { zh: '资讯详情', en: 'Article' } },
  },
  {
    path: '/articleTemplate/:id',
    name: 'articleTemplate',
    component: () => import('./HomeArticleTemplate.vue'),
  },
  { path: '/jumpOut/:address', name: 'jumpOut-address', beforeEnter: openOutsidePage, children: [] },
  { path: '/transfer', name: 'transfer', redirect: '/home' },
  {
    path: '/newAndHotList',
    name: 'newAndHotList',
    component: () => import('./NewAndHotList.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/partyschool',
    name: 'partyschool',
    component: () => import('./PartySchool.vue'),
    meta: { title: { zh: '开通党校', en: 'Party school application' }, auth: false },
  },
  {
    path: '/teacherList/:moduleConfigId',
    name: 'teacherList',
    component: () => import('./TeacherList.vue'),
    meta: { title: { zh: '讲师榜', en: 'Lecturer ranking' }, auth: false },
  },
  {
    path: '/news/:id',
    name: 'news',
    component: () => import('./NewsList.vue'),
    meta: { title: { zh: '新闻资讯', en: 'News' }, keepAlive: true },
  },
  {
    path: '/business-news/:id',
    name: 'business-news',
    component: () => import('./NewsList.vue'),
    meta: { title: { zh: '新闻资讯', en: 'News' }, keepAlive: true },
  },
]
