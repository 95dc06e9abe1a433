/*
 * Registers the screens under `/apply`: each has an entry in the `Screens` type, for navigation,
 * and a route of the same name. All of them show `notBuilt`, take no values and ask to be kept
 * alive.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

/**
 * This adds to the one `Screens` interface that other routers extend too, so a name must not be
 * used there with another type.
 */
declare module '@/commons/navigation' {
  interface Screens {
    'apply-home': NoValues
    wares: NoValues
    'apply-detailPage': NoValues
    teacherWare: NoValues
    projectWare: NoValues
    teachersDetail: NoValues
    projectDetail: NoValues
    alumniBook: NoValues
    classData: NoValues
    trainClassNews: NoValues
  }
}

/**
 * A route's `name` is plain text to the compiler: when one changes, change its key in `Screens` as
 * well.
 */
export const applyRouter: RouteRecordRaw[] = [
  {
    path: '/apply/index',
    name: 'apply-home',
    component: notBuilt,
    meta: { title: { zh: '应用', en: 'Apps' }, keepAlive: true },
  },
  { path: '/apply/wares', name: 'wares', component: notBuilt, meta: { keepAlive: true } },
  { path: '/apply/detailPage', name: 'apply-detailPage', component: notBuilt, meta: { keepAlive: true } },
  { path: '/apply/teacherWare', name: 'teacherWare', component: notBuilt, meta: { keepAlive: true } },
  { path: '/apply/projectWare', name: 'projectWare', component: notBuilt, meta: { keepAlive: true } },
  { path: '/apply/teachersDetail', name: 'teachersDetail', component: notBuilt, meta: { keepAlive: true } },
  { path: '/apply/projectDetail', name: 'projectDetail', component: notBuilt, meta: { keepAlive: true } },
  { path: '/apply/alumniBook', name: 'alumniBook', component: notBuilt, meta: { keepAlive: true } },
  { path: '/apply/classData', name: 'classData', component: notBuilt, meta: { keepAlive: true } },
  { path: '/apply/trainClassNews', name: 'trainClassNews', component: notBuilt, meta: { keepAlive: true } },
]
