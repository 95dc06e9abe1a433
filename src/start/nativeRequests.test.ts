import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, it } from 'vitest'
import { useLoginStore } from '@/store/account/login'
import { hearNativeRefusals } from './nativeRequests'

beforeEach(() => {
  setActivePinia(createPinia())
  hearNativeRefusals()
})

it.each([
  { status: 401, staysSignedIn: false },
  { status: 500, staysSignedIn: true },
])('a native request answered with $status: still signed in is $staysSignedIn', async (answer) => {
  const login = useLoginStore()
  login.USER_SIGNIN({ expire: 3600, tokenType: 'Bearer', accessToken: 'token' })
  await window.nativeHttpFaildCallBack(answer.status)
  expect(login.isLogin).toBe(answer.staysSignedIn)
})
