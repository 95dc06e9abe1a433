import { defineStore } from 'pinia'
import type { OrganizationNode } from '@/api/accountSetup'
import { signIn, signOut, type LoginForm, type SignInAnswer } from '@/api/account'
import { fetchSettings, type SettingsRecord } from '@/api/settings'
import { keepValue, removeKept } from '@/commons/storage/keptValues'
import { isDingTalk, isWechat } from '@/commons/env'
import { errorCodeStrings } from '@/commons/errorCode'
import { hasSessionEnded } from '@/commons/failure'
import { commonsStrings } from '@/commons/i18n'
import { masked } from '@/commons/loadingMask'
import { localforageKeys } from '@/commons/storage/localforageKeys'
import { showMessageBox } from '@/commons/messageBox'
import { currentRoute, firstScreenReady, nextScreen } from '@/commons/navigation/history'
import { openPath, startPages } from '@/commons/navigation/screens'
import { isEntranceLink, outsideSignIn } from '@/commons/address/outsideLinks'
import { startPlugin } from '@/commons/plugin'
import { cleanJpushService, onTagsWithAlias, resumeJpushService } from '@/store/pushReceiver'
import { isForcedSignOut } from '@/commons/request'
import { ownId, root, setGlobal } from '@/commons/root'
import { changeUser, rememberedSettings, rememberSettings } from '@/commons/session/currentUser'
import {
  accessTokenOf,
  forgetLinkToken,
  keepSession,
  savedSession,
  setSessionCookie,
} from '@/commons/session/sessionToken'
import { settings } from '@/commons/settings'
import { readText, removeStored, writeJson, writeText } from '@/commons/storage'
import { forgetDrafts } from '@/commons/drafts/useDraft'
import { atMost } from '@/commons/time/wait'
import { beingOpened, comeBackAfterSignIn, forgetWishes, openAfterSignIn } from '../openAfterSignIn'
import { forgetLastUser, resetStores, stopSaving } from '../persistence'
import { useSysStore } from '../system/sys'

type LoginState = {
  isLogin: boolean
  /** The session token: its type, "__" and the access token. Empty while nobody is signed in. */
  authorization: string
  /** An in-app path to open after the next sign-in. */
  afterRouterPath: string
  /** Child organisations that the registration page shows. */
  sOrganizationList: OrganizationNode[]
  /** "1" shows the whole app in greys. */
  grayChanged: string
}

/** The sign-in form as the phone remembers it for the next time: never with a password. */
export type CachedLogin = {
  _uname: string
  _upwd: ''
  _companyname: string
  PASSWORD_TYPE: LoginForm['login_method'] | ''
  displayDynamic: boolean | ''
  userid: string
  terminal?: string
  system?: string
  client_id?: number
}

/** Whoever wants to sign out doesn't wait longer for what is still to be sent. */
const longestDeliveryMilliseconds = 3000
const afterSignInKey = 'app.afterSignIn'
/** Whether the phone listens has been decided on this visit. */
export const wakeUpKey = 'is_voice_wake_up'

export const useLoginStore = defineStore('login', {
  state: (): LoginState => ({
    isLogin: !!savedSession(),
    authorization: savedSession(),
    afterRouterPath: readText(afterSignInKey, 'sessionStorage'),
    sOrganizationList: [],
    grayChanged: '0',
  }),
  actions: {
    USER_SIGNIN(session: { expire: number; tokenType: string; accessToken: string }): void {
      const token = `${session.tokenType}__${session.accessToken}`
      keepSession(token, session.expire)
      // The phone's native side sends requests of its own.
      startPlugin('setCookie')
      if (this.isLogin) endListening()
      this.isLogin = true
      this.authorization = token
      isNewcomer = true
      renewal = undefined
      // The settings will tell whose session this is. Until then, nothing of the last user may go out in it, also after
      // a restart.
      changeUser(null)
      const former = rememberedSettings()
      if (former) rememberSettings({ ...former, isFormer: true })
      startPlugin('storageSaveNativeCache')
    },
    USER_SIGNOUT(): void {
      setSessionCookie('', 0)
      forgetLinkToken()
      writeText('save_cookie', '')
      if (this.isLogin) endListening()
      this.isLogin = false
      this.authorization = ''
      changeUser(null)
      startPlugin('storageSaveNativeCache')
    },
    CACHE_LOGIN(login: CachedLogin): void {
      writeJson(localforageKeys.login.CACHE_LOGIN_KEY, login)
      startPlugin('storageSaveNativeCache')
    },
    SET_ORGANIZATION_LIST(organizations: OrganizationNode[]): void {
      this.sOrganizationList = organizations
    },
    CHANGE_AFTER_ROUTER_PATH(path: string): void {
      this.afterRouterPath = path
      // Phones may drop the page while the learner looks for the code that was sent.
      writeText(afterSignInKey, path, 'sessionStorage')
    },
    GRAY_CHANGED(value: string): void {
      this.grayChanged = value
    },
    /** Every module as on the first start, and nobody signed in. */
    REPLACE_STATE(): void {
      // Nor does anything open for the next learner that this one has scanned or left.
      forgetWishes()
      resetStores()
      this.isLogin = false
      this.authorization = ''
    },

    /** Signs in with the login form. The caller shows a refusal. */
    async doLoginAction(form: LoginForm): Promise<SignInAnswer> {
      const answer = await signIn(form)
      this.USER_SIGNIN({
        expire: answer.expires_in,
        tokenType: answer.token_type,
        accessToken: answer.access_token,
      })
      this.CACHE_LOGIN({
        _uname: form.username,
        _upwd: '',
        _companyname: form.company_name,
        PASSWORD_TYPE: form.login_method,
        displayDynamic: form.displayDynamic,
        userid: answer.userid,
        terminal: form.terminal,
        system: form.system,
        client_id: form.client_id,
      })
      const { useHomeStore } = await import('../home/home')
      useHomeStore().HOME_EMPTY_ALL_DATAS()
      useSysStore().CLEAR_KEEP_ROUTE()
      return answer
    },

    /** After every sign-in: learns who signed in, takes up push messages and opens where the learner wanted to go. */
    async getSettingAction(form: {
      /** In-app path to open. */
      loginPath?: string
      login_method?: string
    }): Promise<SettingsRecord> {
      writeText('login-type', form.login_method ?? '')
      const record = await this.takeUpSettings()
      if (record.currentUser) {
        resumeJpushService()
        onTagsWithAlias(record.currentUser.rootOrganization.id, record.currentUser.id)
      }
      // Whoever has gone back during a slow sign-in stays where they are.
      if (isSigningIn()) await openAfterSignIn(form.loginPath ?? '')
      else forgetWishes()
      return record
    },

    /** After the sign-in of an outside link, which opens its own target. */
    async getRASSettingAction(): Promise<void> {
      await this.takeUpSettings()
    },

    /** It is known who has signed in, unless nobody can tell. Nothing of anybody else may stay. */
    knowUser(userId: string | undefined): void {
      // What stands by now is theirs already.
      if (ownId() && ownId() === userId) return
      isNewcomer = false
      if (!userId || userId !== rememberedSettings()?.currentUser?.id) forgetLastUser()
    },

    async takeUpSettings(): Promise<SettingsRecord> {
      const record = await fetchSettings().catch((failure: unknown) => {
        this.knowUser(ownId())
        throw failure
      })
      this.knowUser(record.currentUser?.id)
      setGlobal(record)
      rememberSettings(record)
      const session = this.authorization
      // The phone's database is not loaded while the next screen waits for its own files.
      setTimeout(() => {
        if (this.authorization !== session) return
        keepValue(localforageKeys.global.INIT_GLOBAL_KEY, root.global).catch(console.error)
      }, 3000)
      return record
    },

    /** Who is signed in, and at which firm: for the whole app and for its next start. */
    async refreshSettings(): Promise<void> {
      const { authorization } = this
      // Start and home page may want to know at the same moment.
      if (settingsUnderWay?.authorization !== authorization) {
        settingsUnderWay = { authorization, record: fetchSettings() }
      }
      const asked = settingsUnderWay
      const record = await asked.record.finally(() => {
        if (settingsUnderWay === asked) settingsUnderWay = undefined
      })
      // Somebody has signed in or out meanwhile: the answer is about the one before.
      if (this.authorization !== authorization) return
      // Asked by the home page, or as the network came back, before the sign-in itself had an answer.
      if (isNewcomer) this.knowUser(record.currentUser?.id)
      setGlobal(record)
      // After a lapsed session, the phone goes on knowing whose it was.
      if (record.currentUser || !rememberedSettings()?.currentUser) rememberSettings(record)
    },

    /** Signs out. Only when the backend has ended the session does the app forget it, and everything of its user. */
    async logout(after: { fromQrScan?: string; organization?: string } = {}): Promise<void> {
      // On another page of the browser, the same learner has signed in anew: this is the session that they mean.
      const last = rememberedSettings()
      if (this.hasSuccessor() && !last?.isFormer && last?.currentUser?.id === ownId()) {
        this.authorization = savedSession()
      }
      const token = accessTokenOf(this.authorization)
      try {
        await masked(async () => {
          await atMost(longestDeliveryMilliseconds, deliverRest())
          await signOut(settings().global.client_id, token)
        })
      } catch (failure) {
        // A session that the backend no longer knows is over, too.
        if (!hasSessionEnded(failure)) throw failure
      }
      if (this.hasSuccessor()) return this.giveWay()
      await this.forgetUser()
      if (!after.fromQrScan) await openPath('/login', { replace: true })
      else if (after.fromQrScan === 'login') {
        await openPath('/login', {
          replace: true,
          query: { fromQrScan: 'true', organization: after.organization },
        })
      }
    },

    async forgetUser(): Promise<void> {
      this.USER_SIGNOUT()
      this.REPLACE_STATE()
      setGlobal({})
      writeText('user_logout_state', 'true')
      rememberSettings(null)
      writeText('start_img', '')
      forgetDrafts()
      removeStored('goBackPageLogger', 'sessionStorage')
      cleanJpushService()
      startPlugin('storageSaveNativeCache')
      await removeKept(localforageKeys.global.INIT_GLOBAL_KEY).catch(console.error)
    },

    /** Somebody has signed in on another page of this browser: theirs is the session of all pages now. */
    hasSuccessor(): boolean {
      const newest = savedSession()
      return !!newest && newest !== this.authorization
    },

    /**
     * Somebody has signed in on another page of the browser. This page begins anew for them, and leaves alone what
     * is theirs.
     */
    giveWay(): void {
      stopSaving()
      forgetLinkToken()
      // What it still asks for is refused.
      this.authorization = ''
      location.reload()
    },

    /**
     * The backend refused the session with which a request was sent. Only here does the learner hear of it: whoever
     * has sent the request says nothing.
     */
    async sessionRefused(refusal: { errorCode: string }): Promise<void> {
      if (this.hasSuccessor()) return this.giveWay()
      const learnerId = ownId()
      const wasSignedIn = this.isLogin || !!learnerId
      const tapped = beingOpened()
      this.USER_SIGNOUT()

      const route = await whereLearnerStays()
      // By now, a link or a messenger may have brought the next session.
      if (this.isLogin) return
      // A page for everybody, as the search, goes on without a session, unless it was a learner's until now, or somebody
      // has tapped there what only learners may open.
      const isForLearners =
        route.meta.auth !== false || !!tapped || (wasSignedIn && route.name !== 'errorPage')
      const signsInByItself = outsideSignIn.isUnderWay || isEntranceLink()
      const needsSession = route.name !== 'login' && isForLearners && !signsInByItself

      if (needsSession) comeBackAfterSignIn(learnerId, tapped)

      const isForced = isForcedSignOut(refusal.errorCode)
      // The guard may have put the login page there already.
      const wanted = needsSession ? route.fullPath : route.name === 'login' && route.query.redirect
      if (wanted && (isWechat || isDingTalk)) {
        const forcedBy = isForced ? refusal.errorCode : ''
        renewal ??= untilMessengerRefuses(String(wanted), forcedBy)
        await masked(async () => renewal).catch(console.warn)
        if (!isForced && currentRoute() !== route) return
      }
      if (isForced) {
        cleanJpushService()
        await endExam().catch(console.warn)
        await this.goBackLogin()
        const texts: Partial<Record<string, string>> = errorCodeStrings
        await showMessageBox({ title: commonsStrings.notice, message: texts[refusal.errorCode] ?? '' })
        return
      }
      if (needsSession) {
        await openPath('/login', { replace: true, query: { redirect: route.fullPath } })
      }
    },

    /** To the login page that the learner used last. It leads on to where the present one would. */
    async goBackLogin(): Promise<void> {
      const byFace = readText('congnition_login_type')
      const { name, query } = currentRoute()
      await openPath(byFace ? '/recognitionLogin' : '/login', {
        replace: true,
        query: name === 'login' ? query : undefined,
      })
    },

    /** From the start pages into the app: the guide comes first, once. */
    async startJump(): Promise<void> {
      await openPath(readText('guided') ? '/home' : '/guide', { replace: true })
    },

    /** Has the start picture ready for the next start. Without one, the app simply starts. */
    async sysSaveStartImg(): Promise<void> {
      try {
        const { keepStartPicture } = await import('./startPicture')
        await keepStartPicture(ownId())
      } catch (failure) {
        console.warn('保存首次加载图片报错:', String(failure))
      }
    },

    /** Shows one level of the organisation tree and tells how many entries it has. */
    async orgFindChildsByOrgId(level: { orgId: string; rootName: string }): Promise<number> {
      const { fetchChildOrganizations } = await import('@/api/accountSetup')
      const list = await fetchChildOrganizations(level.orgId, level.rootName)
      this.SET_ORGANIZATION_LIST(list)
      const cacheKey = localforageKeys.register.ROG_LIST
      if (list.length && !readText(cacheKey, 'sessionStorage')) {
        writeJson(cacheKey, { rootName: level.rootName, list }, 'sessionStorage')
      }
      return list.length
    },
  },
})

/** Somebody has signed in here, and nobody knows yet who: the page may still hold what is the last learner's. */
let isNewcomer = false

/**
 * Whether the messenger brings the next session is decided once, by the first refusal: only that one tells why the last
 * session has ended. What the screen goes on asking for is refused, too.
 */
let renewal: Promise<void> | undefined

let settingsUnderWay: { authorization: string; record: Promise<SettingsRecord> } | undefined

/** Nobody stays there who has signed in. Before the first screen stands, nobody is anywhere else. */
const waysIn = [
  'login',
  'wechatLogin',
  'rencognition',
  'recognitionLogin',
  'register',
  'getpass',
  'resetPass',
]

function isSigningIn(): boolean {
  const { name, matched } = currentRoute()
  return !matched.length || waysIn.includes(String(name))
}

/** The phone listens for its wake phrase because the last learner wants it. The next one decides on the home page. */
function endListening(): void {
  removeStored(wakeUpKey, 'sessionStorage')
  startPlugin('voiceAs', { params: ['stopWakeup'] })
}

/** Start pages and shared links lead on by themselves: before that, nobody knows where the learner wants to go. */
async function whereLearnerStays(): Promise<ReturnType<typeof currentRoute>> {
  await firstScreenReady()
  while ([...startPages, 'qrScan'].includes(String(currentRoute().name))) await nextScreen()
  return currentRoute()
}

/** Where it signs the learner in, this page stands until the next one comes. */
async function untilMessengerRefuses(path: string, forcedBy: string): Promise<void> {
  const { renewByMessenger } = await import('./messengerSignIn')
  await renewByMessenger(path, forcedBy)
}

/** What the network has refused would wait here until the same person signs in again, maybe for ever. */
async function deliverRest(): Promise<void> {
  const files = await import('../uploadOfflineInfo').catch(console.warn)
  await files?.uploadOfflineInfo()
}

/** An exam that is open lets go of its learner without a question. */
async function endExam(): Promise<void> {
  const { useExamStore } = await import('../exam/exam')
  useExamStore().SET_EXAM_STATUS(2)
}
