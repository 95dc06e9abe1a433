/*
 * Lists the routes of the account screens and declares which values each of them takes. The keys
 * added to `Screens` are the `name`s of the records in `accountRouter`, so a screen has to be
 * entered in both places. On a visit the router finds the record by its path, runs its
 * `beforeEnter` guard if there is one, and then loads the component. `PreStart` and `SysLogin` are
 * imported directly and are there at once; the others are fetched when first visited.
 */
import type { NavigationGuardWithThis, RouteRecordRaw } from 'vue-router'
import PreStart from './PreStart.vue'
import SysLogin from './SysLogin.vue'

declare module '@/commons/navigation/screens' {
  interface Screens {
    /**
     * The spelling is that of the route's `name` below. It is a key that navigation relies on, so
     * a change must reach both places and whatever names the screen.
     */
    rencognition: NoValues
    rencognitionSetting: NoValues
    recognitionLogin: NoValues
    getpass: NoValues
    register: NoValues
    prestart: NoValues
    startAD: NoValues
    guide: NoValues
    login: NoValues
    // What stands in an address could come from a stranger's link: these values travel beside it.
    /** WeChat's code for the learner. */
    wechatLogin: { code?: string }
    /**
     * Optional like the other values here: someone who opens the address directly brings none, so
     * the screen must cope without it.
     */
    resetPass: { isOffered?: boolean }
    /** Key of the desktop whose code was scanned. */
    pclogin: { id?: string }
    resourcesUrl: NoValues
    errorPage: NoValues
  }
}

/** Few people sign in by face. */
const skipPlatform: NavigationGuardWithThis<undefined> = async (to, from) =>
  (await import('./recognition/knownPlatform')).skipPlatform(to, from)

export const accountRouter: RouteRecordRaw[] = [
  {
    path: '/recognition',
    name: 'rencognition',
    beforeEnter: skipPlatform,
    // The router runs `skipPlatform` before it resolves this import, so a visit that the guard
    // sends elsewhere doesn't download the screen.
    component: () => import('./recognition/RecognitionPlatform.vue'),
    meta: { title: { zh: '平台验证', en: 'Platform check' } },
  },
  {
    path: '/recognitionSetting',
    name: 'rencognitionSetting',
    component: () => import('./recognition/RecognitionSetting.vue'),
    meta: { title: { zh: '人脸识别设置', en: 'Face recognition' } },
  },
  {
    path: '/recognitionLogin',
    name: 'recognitionLogin',
    component: () => import('./recognition/RecognitionLogin.vue'),
    meta: { title: { zh: '人脸识别登录', en: 'Face sign-in' } },
  },
  {
    path: '/getpass',
    name: 'getpass',
    component: () => import('./SysGetPass.vue'),
    meta: { title: { zh: '找回密码', en: 'Reset password' }, auth: false },
  },
  {
    path: '/register',
    name: 'register',
    component: () => import('./SysRegister.vue'),
    meta: { title: { zh: '注册', en: 'Register' }, auth: false },
  },
  { path: '/prestart', name: 'prestart', component: PreStart, meta: { auth: false } },
  { path: '/startAD', name: 'startAD', component: () => import('./StartAD.vue'), meta: { auth: false } },
  { path: '/guide', name: 'guide', component: () => import('./GuidePages.vue'), meta: { auth: false } },
  { path: '/login', name: 'login', component: SysLogin },
  {
    path: '/wechatLogin',
    name: 'wechatLogin',
    component: () => import('./SysBindWechat.vue'),
    meta: { title: { zh: '账号绑定', en: 'Link your account' } },
  },
  {
    path: '/resetPass',
    name: 'resetPass',
    component: () => import('./SysResetPass.vue'),
    meta: { title: { zh: '密码重置', en: 'New password' } },
  },
  {
    path: '/pclogin',
    name: 'pclogin',
    component: () => import('./SysPcLogin.vue'),
    meta: { title: { zh: '扫码登录', en: 'Sign in on a computer' } },
  },
  { path: '/resourcesUrl', name: 'resourcesUrl', component: () => import('./TheRurl.vue') },
  {
    path: '/errorPage',
    name: 'errorPage',
    component: () => import('./TheError.vue'),
    meta: { auth: false },
  },
]
