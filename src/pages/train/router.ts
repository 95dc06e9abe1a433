/*
 * Lists the routes for classes, with the values that each of their screens takes. A key of
 * `Screens` is the `name` of a route in `trainRouter`, and its fields are the parameters in that
 * route's path, so the two have to change together. All routes share the component `notBuilt`;
 * what tells them apart is the path, the name and the `meta`.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

/**
 * Adds to the `Screens` interface of that module instead of replacing it, so these names stand
 * beside those that other subjects declare. It exists for the type checker alone and adds no
 * route.
 */
declare module '@/commons/navigation' {
  interface Screens {
    signup: { id: string }
    classDetails: { id: string }
    todo: { id: string }
    info: { id: string }
    calendar: { id: string }
    /**
     * `sign` is for signing in to a class, `signup` for enrolling. `outSign` below has the title
     * of `signup`, not of this one.
     */
    sign: { id: string }
    progress: { id: string }
    classFile: { id: string }
    classBook: { id: string }
    /**
     * Both values are parts of the path, the start before the end.
     */
    askLeave: { start: string; end: string }
    /**
     * The one route here without a `meta`, and so without a title or `keepAlive`.
     */
    signState: { signId: string }
    report: { id: string }
    reportAdd: { id: string }
    classDiscuss: { id: string }
    rankinglist: { id: string; rankingRule: string }
    classAlbum: { id: string }
    /**
     * `/classPhoto` has no parameter, so the address alone doesn't tell which photo is meant.
     */
    classPhoto: NoValues
    /**
     * By its title a list of votes, not of classes. `classVoteDetail` shows a single one.
     */
    classList: { id: string }
    classVoteDetail: { type: string; id: string }
    /**
     * The screens that begin with `out` have the titles and the `keepAlive` of their counterparts
     * without it. This one and `outSign` also carry an organisation and a token in the path; the
     * other three take just an `id`.
     */
    outClassDetails: { orgId: string; id: string; token: string }
    outSign: { orgId: string; resourceId: string; token: string }
    outTodo: { id: string }
    outCalendar: { id: string }
    outInfo: { id: string }
  }
}

/**
 * No parameter in these paths is optional: vue-router can't build an address where one is missing
 * or empty. Values that come back from an address are strings, as `Screens` says. `keepAlive` is
 * set just for some, and where it is missing it counts as not set.
 */
export const trainRouter: RouteRecordRaw[] = [
  {
    path: '/class/signup/:id',
    name: 'signup',
    component: notBuilt,
    meta: { title: { zh: '班级报名', en: 'Class sign-up' } },
  },
  {
    path: '/classdetails/:id',
    name: 'classDetails',
    component: notBuilt,
    meta: { title: { zh: '班级详情', en: 'Class' }, keepAlive: true },
  },
  {
    path: '/class/todo/:id',
    name: 'todo',
    component: notBuilt,
    meta: { title: { zh: '任务清单', en: 'Tasks' }, keepAlive: true },
  },
  {
    path: '/class/info/:id',
    name: 'info',
    component: notBuilt,
    meta: { title: { zh: '班级信息', en: 'Class information' } },
  },
  {
    path: '/class/calendar/:id',
    name: 'calendar',
    component: notBuilt,
    meta: { title: { zh: '课程表', en: 'Timetable' }, keepAlive: true },
  },
  {
    path: '/class/sign/:id',
    name: 'sign',
    component: notBuilt,
    meta: { title: { zh: '签到', en: 'Sign in' } },
  },
  {
    path: '/class/progress/:id',
    name: 'progress',
    component: notBuilt,
    meta: { title: { zh: '学习进度', en: 'Progress' } },
  },
  {
    path: '/class/file/:id',
    name: 'classFile',
    component: notBuilt,
    meta: { title: { zh: '班级资料', en: 'Class files' } },
  },
  {
    path: '/class/classBook/:id',
    name: 'classBook',
    component: notBuilt,
    meta: { title: { zh: '同学录', en: 'Classmates' } },
  },
  {
    path: '/class/askLeave/:start/:end',
    name: 'askLeave',
    component: notBuilt,
    meta: { title: { zh: '请假条', en: 'Ask for leave' } },
  },
  { path: '/class/signState/:signId', name: 'signState', component: notBuilt },
  {
    path: '/class/report/:id',
    name: 'report',
    component: notBuilt,
    meta: { title: { zh: '提报详情', en: 'Nomination' } },
  },
  {
    path: '/class/reportAdd/:id',
    name: 'reportAdd',
    component: notBuilt,
    meta: { title: { zh: '添加提报人员', en: 'Add people' } },
  },
  {
    path: '/class/discuss/:id',
    name: 'classDiscuss',
    component: notBuilt,
    meta: { title: { zh: '班级讨论', en: 'Class discussion' } },
  },
  {
    path: '/class/rankinglist/:id/:rankingRule',
    name: 'rankinglist',
    component: notBuilt,
    meta: { title: { zh: '排行榜', en: 'Rankings' } },
  },
  {
    path: '/class/classAlbum/:id',
    name: 'classAlbum',
    component: notBuilt,
    meta: { title: { zh: '班级相册', en: 'Class album' }, keepAlive: true },
  },
  {
    path: '/classPhoto',
    name: 'classPhoto',
    component: notBuilt,
    meta: { title: { zh: '相册预览', en: 'Photo' }, keepAlive: true },
  },
  {
    path: '/class/list/:id',
    name: 'classList',
    component: notBuilt,
    meta: { title: { zh: '投票列表', en: 'Votes' } },
  },
  {
    path: '/class/voteDetail/:type/:id',
    name: 'classVoteDetail',
    component: notBuilt,
    meta: { title: { zh: '投票详情', en: 'Vote' } },
  },
  {
    path: '/train-new/class/outDetail/:orgId/:id/:token',
    name: 'outClassDetails',
    component: notBuilt,
    meta: { title: { zh: '班级详情', en: 'Class' }, keepAlive: true },
  },
  {
    path: '/train-new/class/outSign/:orgId/:resourceId/:token',
    name: 'outSign',
    component: notBuilt,
    meta: { title: { zh: '班级报名', en: 'Class sign-up' } },
  },
  {
    path: '/class/outTodo/:id',
    name: 'outTodo',
    component: notBuilt,
    meta: { title: { zh: '任务清单', en: 'Tasks' }, keepAlive: true },
  },
  {
    path: '/class/outCalendar/:id',
    name: 'outCalendar',
    component: notBuilt,
    meta: { title: { zh: '课程表', en: 'Timetable' }, keepAlive: true },
  },
  {
    path: '/class/outInfo/:id',
    name: 'outInfo',
    component: notBuilt,
    meta: { title: { zh: '班级信息', en: 'Class information' } },
  },
]
