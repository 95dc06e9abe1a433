import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'
import { openOutsidePage } from './outsidePage'

declare module '@/commons/navigation' {
  interface Screens {
    home: NoValues
    'home-index': NoValues
    'business-home': NoValues
    profile: NoValues
    management: { list?: object[] }
    'home-course': NoValues
    'home-subject': NoValues
    'home-gensee': { status: string }
    'home-knowledge': NoValues
    'home-exam': NoValues
    'home-ask': NoValues
    'home-new': { id: string }
    'home-research': NoValues
    'home-class': NoValues
    'home-jump-out': { address: string }
    discovery: NoValues
    'home-integralMall': NoValues
    'home-match-index': NoValues
    'home-game': NoValues
    'home-more-type': { type: string; id: string; title?: string }
    fullSearch: { type: string }
    feedBack: NoValues
    message: NoValues
    'message-details-id': { id: string }
    agency: NoValues
    my: NoValues
    notice: NoValues
    newDetails: { id: string }
    articleTemplate: { id: string }
    workDetails: { id: string; taskId: string }
    score: { id: string }
    'jumpOut-address': { address: string }
    workEdit: { taskId: string }
    transfer: NoValues
    newAndHotList: NoValues
    partyschool: NoValues
    teacherList: { moduleConfigId: string }
    qrScan: NoValues
  }
}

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
        component: notBuilt,
        meta: { title: { zh: '业务首页', en: 'Business home' }, keepAlive: true },
      },
      {
        path: 'profile',
        name: 'profile',
        component: notBuilt,
        meta: { title: { zh: '个人中心', en: 'Me' }, keepAlive: true },
      },
      {
        path: '/management',
        name: 'management',
        component: notBuilt,
        meta: { title: { zh: '管理主页', en: 'Management' }, keepAlive: true },
      },
      {
        path: 'course',
        name: 'home-course',
        component: () => import('../study/CourseList.vue'),
        meta: { title: { zh: '课程', en: 'Courses' }, keepAlive: true },
      },
      {
        path: 'subject',
        name: 'home-subject',
        component: notBuilt,
        meta: { title: { zh: '专题', en: 'Learning paths' }, keepAlive: true },
      },
      {
        path: 'gensee/:status',
        name: 'home-gensee',
        component: notBuilt,
        meta: { title: { zh: '直播', en: 'Live' }, keepAlive: true },
      },
      {
        path: 'knowledge',
        name: 'home-knowledge',
        component: notBuilt,
        meta: { title: { zh: '知识', en: 'Knowledge' }, keepAlive: true },
      },
      {
        path: 'exam',
        name: 'home-exam',
        component: notBuilt,
        meta: { title: { zh: '考试', en: 'Exams' }, keepAlive: true },
      },
      {
        path: 'ask',
        name: 'home-ask',
        component: notBuilt,
        meta: { title: { zh: 'Murmel', en: 'Murmel' }, keepAlive: true },
      },
      {
        path: 'new/:id',
        name: 'home-new',
        component: notBuilt,
        meta: { title: { zh: '新闻', en: 'News' }, keepAlive: true },
      },
      {
        path: 'research',
        name: 'home-research',
        component: notBuilt,
        meta: { title: { zh: '调研', en: 'Surveys' }, keepAlive: true },
      },
      {
        path: 'classList',
        name: 'home-class',
        component: notBuilt,
        meta: { title: { zh: '班级', en: 'Classes' }, keepAlive: true },
      },
      { path: 'jumpOut/:address', name: 'home-jump-out', beforeEnter: openOutsidePage, children: [] },
      {
        path: 'discovery',
        name: 'discovery',
        component: () => import('./HomeDiscovery.vue'),
        meta: { keepAlive: true },
      },
      { path: 'integralMall', name: 'home-integralMall', component: notBuilt, meta: { keepAlive: true } },
      { path: 'match/index', name: 'home-match-index', component: notBuilt, meta: { keepAlive: true } },
      { path: 'game', name: 'home-game', component: notBuilt },
    ],
  },
  {
    path: '/home/more/:type/:id',
    name: 'home-more-type',
    component: () => import('./HomeMore.vue'),
    meta: { keepAlive: true, auth: false },
  },
  {
    path: '/fullSearch/:type',
    name: 'fullSearch',
    component: notBuilt,
    meta: { keepAlive: true, auth: false },
  },
  { path: '/feedBack', name: 'feedBack', component: notBuilt },
  {
    path: '/message',
    name: 'message',
    component: notBuilt,
    meta: { title: { zh: '消息', en: 'Messages' }, keepAlive: true },
  },
  {
    path: '/message/details/:id',
    name: 'message-details-id',
    component: notBuilt,
    meta: { title: { zh: '消息详情', en: 'Message' } },
  },
  {
    path: '/agency',
    name: 'agency',
    component: notBuilt,
    meta: { title: { zh: '待办', en: 'To do' }, keepAlive: true },
  },
  {
    path: '/my',
    name: 'my',
    component: notBuilt,
    meta: { title: { zh: '@我的', en: 'Mentions' }, keepAlive: true },
  },
  {
    path: '/notice',
    name: 'notice',
    component: notBuilt,
    meta: { title: { zh: '通知', en: 'Notices' }, keepAlive: true },
  },
  {
    path: '/newDetails/:id',
    name: 'newDetails',
    component: notBuilt,
    meta: { title: { zh: '资讯详情', en: 'Article' } },
  },
  { path: '/articleTemplate/:id', name: 'articleTemplate', component: notBuilt },
  {
    path: '/workDetails/:id/:taskId',
    name: 'workDetails',
    component: notBuilt,
    meta: { title: { zh: '作业详情', en: 'Assignment' } },
  },
  { path: '/score/:id', name: 'score', component: notBuilt },
  { path: '/jumpOut/:address', name: 'jumpOut-address', beforeEnter: openOutsidePage, children: [] },
  {
    path: '/workEdit/:taskId',
    name: 'workEdit',
    component: notBuilt,
    meta: { title: { zh: '提交作业', en: 'Hand in assignment' } },
  },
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
    component: notBuilt,
    meta: { title: { zh: '开通党校', en: 'Party school application' }, auth: false },
  },
  {
    path: '/teacherList/:moduleConfigId',
    name: 'teacherList',
    component: notBuilt,
    meta: { title: { zh: '讲师榜', en: 'Lecturer ranking' }, auth: false },
  },
  { path: '/qrScan', name: 'qrScan', component: notBuilt, meta: { auth: false } },
]
