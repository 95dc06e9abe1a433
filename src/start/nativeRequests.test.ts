import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { createMemoryHistory, createRouter } from 'vue-router'
import { currentRoute } from '@/commons/navigation/history'
import { connectRouter, openPath } from '@/commons/navigation/screens'
import { useLoginStore } from '@/store/account/login'
import { hearNativeRefusals } from './nativeRequests'

beforeEach(async () => {
  setActivePinia(createPinia())
  const screen = { template: '<main />' }
  const routes = [
    { path: '/login', name: 'login', component: screen },
    { path: '/:screen(.*)', component: screen },
  ]
  connectRouter(createRouter({ history: createMemoryHistory(), routes }))
  await openPath('/profile/myDownload')
  hearNativeRefusals()
})

it.each([
  { status: 401, staysSignedIn: false, endsAt: '/login?redirect=/profile/myDownload' },
  { status: 500, staysSignedIn: true, endsAt: '/profile/myDownload' },
])('a native request answered with $status ends at $endsAt', async ({ status, staysSignedIn, endsAt }) => {
  const login = useLoginStore()
  login.USER_SIGNIN({ expire: 3600, tokenType: 'Bearer', accessToken: 'token' })
  await window.nativeHttpFaildCallBack(status)
  expect(login.isLogin).toBe(staysSignedIn)
  expect(currentRoute().fullPath).toBe(endsAt)
})
