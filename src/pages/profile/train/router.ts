/*
 * Holds the routes for running a training class, from sign-ups and trainees to attendance and
 * leave, and types the values they are opened with. The pages show `notBuilt` for now.
 * `profileRouter` spreads this table into its own, so the paths are written in full from
 * `/profile/train` on.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  // `profile-trainees-groupList` takes its `title` as a path param, and its route has no title in
  // `meta`. The params of a path are required, so that title must not be empty.
  interface Screens {
    'profile-train': NoValues
    'profile-enlists': { classId: string }
    'profile-enlistInfo': NoValues
    'profile-trainees': { classId: string; status: string }
    'profile-trainees-phonebook': NoValues
    'profile-trainees-group': NoValues
    'profile-trainees-report': NoValues
    'profile-trainees-groupList': { id: string; title: string; classId: string }
    'profile-trainees-detail': NoValues
    'profile-sign': { classId: string }
    'profile-sign-Detail': { id: string; classId: string }
    'profile-sign-Report': { classId: string }
    'profile-train-leave': { id: string }
    'profile-train-leaveUpdate': { id: string }
  }
}

/**
 * The three children of `profile-trainees` sit below its params, as in
 * `/profile/train/trainees/c1/2/phonebook`. They are declared with `NoValues`: vue-router fills in
 * missing params from the current route, so opening one by name without values works where
 * `classId` and `status` are already in the address, and throws elsewhere. `meta` is merged from
 * parent to child: the children replace the title but inherit `keepAlive`.
 */
export const profileTrainRouter: RouteRecordRaw[] = [
  {
    path: '/profile/train',
    name: 'profile-train',
    component: notBuilt,
    meta: { title: { zh: '我是班主任', en: 'Head teacher' }, keepAlive: true },
  },
  {
    path: '/profile/train/enlists/:classId',
    name: 'profile-enlists',
    component: notBuilt,
    meta: { title: { zh: '报名情况', en: 'Sign-ups' }, keepAlive: true },
  },
  {
    path: '/profile/train/enlistInfo',
    name: 'profile-enlistInfo',
    component: notBuilt,
    meta: { title: { zh: '详情', en: 'Details' }, keepAlive: true },
  },
  {
    path: '/profile/train/trainees/:classId/:status',
    name: 'profile-trainees',
    component: notBuilt,
    meta: { title: { zh: '学员管理', en: 'Trainees' }, keepAlive: true },
    children: [
      {
        path: 'phonebook',
        name: 'profile-trainees-phonebook',
        component: notBuilt,
        meta: { title: { zh: '学员通讯录', en: 'Phone book' } },
      },
      {
        path: 'group',
        name: 'profile-trainees-group',
        component: notBuilt,
        meta: { title: { zh: '分组管理', en: 'Groups' } },
      },
      {
        path: 'report',
        name: 'profile-trainees-report',
        component: notBuilt,
        meta: { title: { zh: '提报明细', en: 'Nominations' } },
      },
    ],
  },
  {
    path: '/profile/train/groupList/:id/:title/:classId',
    name: 'profile-trainees-groupList',
    component: notBuilt,
  },
  {
    path: '/profile/train/traineesDetail',
    name: 'profile-trainees-detail',
    component: notBuilt,
    meta: { title: { zh: '成员信息', en: 'Member' }, keepAlive: true },
  },
  {
    path: '/profile/train/sign/:classId',
    name: 'profile-sign',
    component: notBuilt,
    meta: { title: { zh: '考勤管理', en: 'Attendance' }, keepAlive: true },
  },
  {
    path: '/profile/train/signDetail/:id/:classId',
    name: 'profile-sign-Detail',
    component: notBuilt,
    meta: { title: { zh: '签到名称', en: 'Attendance' }, keepAlive: true },
  },
  {
    path: '/profile/train/signReport/:classId',
    name: 'profile-sign-Report',
    component: notBuilt,
    meta: { title: { zh: '签到名称', en: 'Attendance' }, keepAlive: true },
  },
  {
    path: '/profile/train/leave/:id',
    name: 'profile-train-leave',
    component: notBuilt,
    meta: { title: { zh: '待审核名单', en: 'Waiting for review' } },
  },
  {
    path: '/profile/train/leaveUpdate/:id',
    name: 'profile-train-leaveUpdate',
    component: notBuilt,
    meta: { title: { zh: '请假审批', en: 'Leave request' }, keepAlive: true },
  },
]
