/*
 * Sets up the three face recognition pages, each at a top-level path without params and showing
 * `notBuilt` for now.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'

declare module '@/commons/navigation' {
  interface Screens {
    /**
     * The key follows the route's name, `rencognition`, and not its path, `/recognition`. Names
     * are compared letter by letter, so both places must keep one spelling.
     */
    rencognition: NoValues
    rencognitionSetting: NoValues
    recognitionLogin: NoValues
  }
}

export const recognitionRouter: RouteRecordRaw[] = [
  {
    path: '/recognition',
    name: 'rencognition',
    component: notBuilt,
    meta: { title: { zh: '平台验证', en: 'Platform check' } },
  },
  {
    path: '/recognitionSetting',
    name: 'rencognitionSetting',
    component: notBuilt,
    meta: { title: { zh: '人脸识别设置', en: 'Face recognition' } },
  },
  {
    path: '/recognitionLogin',
    name: 'recognitionLogin',
    component: notBuilt,
    meta: { title: { zh: '人脸识别登录', en: 'Face sign-in' } },
  },
]
