import type { SignInAnswer } from '@/api/account'
import { isWechat, isWXWork, UA } from '@/commons/env'
import { localforageKeys } from '@/commons/localforageKeys'
import { keepSession } from '@/commons/sessionToken'
import { readJson, removeStored, writeJson } from '@/commons/storage'
import { landingOf, valuesOf, type Door } from './landings'
import './landing.css'

/**
 * Messengers and partner systems send their people here, with a code that counts once. The platform gives a session
 * for it, and the app opens. This page always leaves the history: going back must not bring a used code again.
 */

type Session = SignInAnswer & {
  /** The firm's own desktop site. */
  company_domain?: string
}

/** Why a firm's people can't come in. */
const closedFirms: Partial<Record<string, string>> = {
  90123: '企业不存在',
  90128: '企业未生效',
  90127: '企业已过期',
  90129: '企业已被禁用',
  90132: '当前登录人数已达最大在线数，请稍后再试',
}

const door = document.body.dataset.door as Door
const landing = landingOf(door, new URL(location.href))
/** WeCom's desktop program shows the desktop site. */
const isDesktop = door === 'work-wechat' && isWechat && isWXWork && !/android|iphone|mobile/.test(UA)

if (door === 'free') {
  const value = valuesOf(location.search)
  // The firm's own scanner serves such a visit.
  writeJson(
    'freeAuthAppScan',
    { qrSwitch: value('qrswitch'), companyId: value('companyId') },
    'sessionStorage',
  )
}
void comeIn()

async function comeIn(): Promise<void> {
  const patience = new AbortController()
  setTimeout(() => patience.abort(), 30_000)
  const answer = await fetch(landing.exchange, { signal: patience.signal }).catch(() => null)
  // The code may not have arrived: it is worth another try.
  if (!answer) return say('网络连接失败，请检查网络后重试', '重试', location.href)

  const record = (await answer.json().catch(() => ({}))) as Partial<Session> & { errorCode?: string | number }
  if (answer.status === 200 && record.access_token) welcome(record as Session)
  else turnAway(closedFirms[String(record.errorCode)])
}

function welcome(session: Session): void {
  if (isDesktop) return location.replace(desktopAddress(session))
  forgetOther(session.userid)
  keepSession(`${session.token_type}__${session.access_token}`, session.expires_in)
  writeJson(localforageKeys.login.CACHE_LOGIN_KEY, {
    _uname: '',
    _upwd: '',
    _companyname: '',
    PASSWORD_TYPE: '',
    displayDynamic: '',
    userid: session.userid,
  })
  if (door === 'free') say('登录成功正在跳转...')
  location.replace(landing.welcome)
}

function turnAway(reason?: string): void {
  if (isDesktop) return location.replace(location.origin)
  if (reason) alert(reason)
  if (!reason || door === 'work-wechat') location.replace(landing.stranger)
  else say(reason, '使用账号登录', landing.login)
}

/** Somebody else may have used the app here: nothing of theirs may show. */
function forgetOther(userId: string): void {
  const last = readJson<{ currentUser?: { id: string } }>(localforageKeys.user.SETTINGS)
  if (last?.currentUser?.id === userId) return
  for (const key of [...Object.values(localforageKeys.user), 'COURSE_WATERMAKING']) removeStored(key)
}

function desktopAddress(session: Session): string {
  const site = session.company_domain ? `//${session.company_domain}` : location.origin
  const { access_token, token_type, expires_in } = session
  return `${site}#/access_token=${access_token}&token_type=${token_type}&expires_in=${expires_in}&state=/home&lang=cn`
}

/** In place of the turning ring: what happened, and the way on. */
function say(text: string, wayOn?: string, address = ''): void {
  document.getElementById('eLoading')?.remove()
  const words = document.createElement('p')
  words.textContent = text
  document.getElementById('eRes')?.replaceChildren(words)
  if (!wayOn) return

  const button = document.createElement('button')
  button.textContent = wayOn
  button.onclick = () => (address === location.href ? location.reload() : location.replace(address))
  words.after(button)
}
