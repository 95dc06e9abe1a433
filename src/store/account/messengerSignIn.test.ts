import { expect, it, vi } from 'vitest'
import { messengerSignIn } from './messengerSignIn'

const app = vi.hoisted(() => ({ isIn: '' }))
vi.mock('@/commons/env', async (original) => ({
  ...(await original<object>()),
  get isWechat() {
    return app.isIn === 'WeCom'
  },
  get isDingTalk() {
    return app.isIn === 'DingTalk'
  },
}))
vi.mock('@/api/accountSetup', () => ({
  checkNotUserLogin: async () => ({
    app: [
      { type: 1, appId: 'a' },
      { type: 4, appId: 'b' },
    ],
  }),
}))

it.each([
  { isIn: 'WeCom', setting: 'VITE_WECHAT_SITE' },
  { isIn: 'DingTalk', setting: 'VITE_DINGTALK_SITE' },
])(
  '$isIn signs people in where the edition names its site, and nobody otherwise',
  async ({ isIn, setting }) => {
    app.isIn = isIn
    vi.stubEnv(setting, 'https://messenger.example')
    const signIn = await messengerSignIn('firm', '/home')
    expect(signIn?.address).toMatch(/^https:\/\/messenger\.example\/connect/)
    vi.stubEnv(setting, '')
    expect(await messengerSignIn('firm', '/home')).toBeUndefined()
  },
)
