/*
 * Sets up the job pages of the profile, which all show `notBuilt` for now, and types the values
 * for opening them.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    profileJobs: NoValues
    profileJob: NoValues
    profileProgress: NoValues
    profileManual: { id: string }
  }
}

/**
 * The children's paths have no leading slash and so hang on the parent: `job` becomes
 * `/profile/jobs/job`. `titleKey: 0` is a real value, though a plain truth test would skip it.
 */
export const jobsRouter: RouteRecordRaw[] = [
  {
    path: '/profile/jobs',
    name: 'profileJobs',
    component: notBuilt,
    meta: { keepAlive: true },
    children: [
      { path: 'job', name: 'profileJob', component: notBuilt, meta: { keepAlive: true, titleKey: 0 } },
      {
        path: 'progress',
        name: 'profileProgress',
        component: notBuilt,
        meta: { keepAlive: true, titleKey: 1 },
      },
    ],
  },
  {
    path: '/profile/manual/:id',
    name: 'profileManual',
    component: notBuilt,
    meta: { title: { zh: '岗位说明书', en: 'Position manual' } },
  },
]
