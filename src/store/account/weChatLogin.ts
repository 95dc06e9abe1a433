import { bindWeChatAndSignIn, signInByWeChat, type WeChatBinding } from '@/api/accountSetup'
import type { SignInAnswer } from '@/api/account'
import { deviceOf } from '@/commons/phone/device'
import { errorCodeOf, Setback } from '@/commons/failure'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { masked, maskHere } from '@/commons/loadingMask'
import { currentRoute } from '@/commons/navigation/history'
import { openScreen } from '@/commons/navigation/screens'
import { stillHere } from '@/commons/navigation/stillHere'
import { shareClient } from '@/commons/plugin'
import { settings } from '@/commons/settings'
import { readText } from '@/commons/storage'
import { defineTexts } from '@/commons/texts'
import { useLoginStore } from './login'

/** Signing in with the WeChat app on the phone. */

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

const questions = new LatestAnswer()

/**
 * WeChat's code for the learner, once they have agreed in the WeChat app. It may never answer, for instance to who comes
 * back with the phone's own key: the next tap asks again, and the last question counts.
 */
export async function callWechatAction(): Promise<string> {
  const isLatest = questions.ask()
  const app = shareClient('WECHAT')
  if (!app || !(await isInstalled(app))) throw new Setback(texts.noWeChat)
  return new Promise<string>((resolve, reject) => {
    app.auth(
      'snsapi_userinfo',
      `_${Date.now()}`,
      ({ code }) => isLatest() && resolve(code),
      (reason) => isLatest() && reject(new Setback(reason === cancelled ? '' : String(reason))),
    )
  })
}

function isInstalled(app: WeChatApp): Promise<boolean> {
  return new Promise((resolve, reject) => {
    app.isInstalled(resolve, () => reject(new Setback(texts.checkFailed)))
  })
}

export async function doWechatLogin(): Promise<SignInAnswer> {
  const [isHere, maskedHere] = [stillHere(), maskHere()]
  const code = await callWechatAction()
  // Whoever has come back without an answer may have signed in by another way since.
  if (useLoginStore().isLogin) throw new Setback()
  return maskedHere(async () => {
    try {
      return await signInByWeChat({
        weChat_code: code,
        company_id: readText('app_organization_id') || '1',
        state: window.companyId ? 'T' : 'F',
        ...thisDevice(),
      })
    } catch (failure) {
      // The next page binds the WeChat account by a password sign-in. With the same query, it then leads on as this one
      // would.
      const { query } = currentRoute()
      if (errorCodeOf(failure) === unboundCode && isHere())
        await openScreen('wechatLogin', { code }, { query })
      throw failure
    }
  })
}

export function doWechatBind(binding: WeChatBinding): Promise<SignInAnswer> {
  return masked(() => bindWeChatAndSignIn({ ...binding, ...thisDevice() }))
}

/** The phone remembers the session, but no account name: WeChat knows who the learner is. */
export function keepWeChatSession(answer: SignInAnswer): void {
  const login = useLoginStore()
  login.USER_SIGNIN({
    expire: answer.expires_in,
    tokenType: answer.token_type,
    accessToken: answer.access_token,
  })
  login.CACHE_LOGIN({
    _uname: '',
    _upwd: '',
    _companyname: '',
    PASSWORD_TYPE: '',
    displayDynamic: '',
    userid: answer.userid,
  })
}

function thisDevice(): { terminal: string; system: string; client_id: number } {
  return { ...deviceOf(), client_id: settings().global.client_id }
}
