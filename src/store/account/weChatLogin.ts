import { showToast } from 'vant/es/toast'
import { bindWeChatAndSignIn, signInByWeChat, type WeChatBinding } from '@/api/accountSetup'
import type { SignInAnswer } from '@/api/account'
import { deviceOf } from '@/commons/device'
import { errorCodeOf, failureText } from '@/commons/failure'
import { openPath } from '@/commons/navigation'
import { shareClient } from '@/commons/plugin'
import { settings } from '@/commons/settings'
import { readText } from '@/commons/storage'
import { defineTexts } from '@/commons/texts'
import { masked } from '../community/ask'

/** Signing in with the WeChat app on the phone. A failure has been told to the learner when it is rejected. */

const texts = defineTexts({
  zh: { noWeChat: '未检测到微信客户端', checkFailed: 'err: 未检测到微信客户端!' },
  en: {
    noWeChat: 'WeChat is not installed on this phone.',
    checkFailed: "err: Wechat isn't install in mobile phone.",
  },
})

type WeChatApp = NonNullable<ReturnType<typeof shareClient<'WECHAT'>>>

/** No platform account is bound to the WeChat account. */
const unboundCode = '90144'
/** What WeChat answers when the learner turns the question down: no failure to speak of. */
const cancelled = '用户点击取消并返回'

/** WeChat's code for the learner, once they have agreed in the WeChat app. */
export async function askForWeChatCode(): Promise<string> {
  const app = shareClient('WECHAT')
  if (!app || !(await isInstalled(app))) return tell(texts.noWeChat)
  return new Promise<string>((resolve, reject) => {
    app.auth(
      'snsapi_userinfo',
      `_${Date.now()}`,
      ({ code }) => resolve(code),
      (reason) => (reason === cancelled ? reject(new Error(cancelled)) : tell(String(reason)).catch(reject)),
    )
  })
}

function isInstalled(app: WeChatApp): Promise<boolean> {
  return new Promise((resolve, reject) => {
    app.isInstalled(resolve, () => tell(texts.checkFailed).catch(reject))
  })
}

export function signInWithWeChat(): Promise<SignInAnswer> {
  return masked(async () => {
    const code = await askForWeChatCode()
    try {
      return await signInByWeChat({
        weChat_code: code,
        company_id: readText('app_organization_id') || '1',
        state: window.companyId ? 'T' : 'F',
        ...thisDevice(),
      })
    } catch (failure) {
      // The page that binds the WeChat account by a password sign-in.
      if (errorCodeOf(failure) === unboundCode) await openPath('/wechatLogin', { query: { code } })
      return tell(failureText(failure), failure)
    }
  })
}

export function signInAndBindWeChat(binding: WeChatBinding): Promise<SignInAnswer> {
  return masked(() =>
    bindWeChatAndSignIn({ ...binding, ...thisDevice() }).catch((failure) =>
      tell(failureText(failure), failure),
    ),
  )
}

function thisDevice(): { terminal: string; system: string; client_id: number } {
  return { ...deviceOf(), client_id: settings().global.client_id }
}

async function tell(message: string, failure: unknown = new Error(message)): Promise<never> {
  showToast({ message, position: 'bottom', duration: 2000 })
  throw failure
}
