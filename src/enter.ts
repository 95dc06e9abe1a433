import { createApp } from 'vue'
import './assets/tokens.css'
import './assets/base.css'
import App from './App.vue'
import { isAndroid, isDingTalk, isIOS, isWechat } from './commons/env'
import { applyStoredLanguage } from './commons/language'
import { isEntranceLink, outsideSignIn } from './commons/address/outsideLinks'
import { connectSession } from './commons/request'
import { showFailure } from './commons/failure'
import { hasShell } from './commons/plugin/shell'
import { guardNavigation } from './navigationGuard'
import { router } from './routes'
import { listenToKeyboard } from './start/keyboard'
import { followNetwork } from './start/network'
import { recordVisit } from './start/loginRecord'
import { followSeenPart } from './start/seenPart'
import { restoreUser } from './start/restoreUser'
import { dynamicCss, type Skin } from './commons/look/skin'
import { cleanAddress } from './commons/session/sessionToken'
import { readJson } from './commons/storage'
import { waitForNetwork } from './commons/whenBackOnline'
import { createStores } from './store'
import { useLoginStore } from './store/account/login'

/** Builds the app and puts it into the hosting page. */
export async function setup(): Promise<void> {
  applyStoredLanguage()
  dynamicCss(readJson<Skin>('skinPeeler') ?? {})
  document.documentElement.classList.toggle('under-status-bar', isAndroid && hasShell())

  const app = createApp(App)
  app.config.errorHandler = tellUncaught
  app.use(createStores())
  const login = useLoginStore()
  connectSession({
    token: () => login.authorization,
    refused: (refusal) => void login.sessionRefused(refusal),
  })
  followNetwork()
  guardNavigation(router)
  await restoreUser()
  signInOutsideVisitor()
  followLateAddress()
  app.use(router)
  app.mount('#app')
  uncoverFirstScreen()
  listenToKeyboard()
  followSeenPart()
  // Without a listener, iPhones don't tell styles of the finger (`:active`).
  document.addEventListener('touchstart', () => undefined, { passive: true })
  recordVisit()
  // The first screen need not wait for what the phone may tell later: it is drawn first.
  setTimeout(followDeviceSoon)
  if (isWechat) void import('./start/weChat').then(({ followWeChat }) => followWeChat(router))
  if (isDingTalk && isIOS) {
    void import('./start/dingTalk').then(({ followDingTalk }) => followDingTalk()).catch(console.warn)
  }
}

const minute = 60_000

/** What a lost network keeps away comes once it is back. Some networks go without a word. */
function followDeviceSoon(): void {
  import('./start/deviceEvents').then(
    ({ followDevice }) => followDevice(),
    () => waitForNetwork(minute).then(followDeviceSoon),
  )
}

/** What a tap has set going tells of its failure, though nobody has caught it. A fault of a screen itself is for the log. */
function tellUncaught(failure: unknown, _view: unknown, place: string): void {
  if (eventPlaces.test(place)) showFailure(failure)
  else console.error(failure)
}

/** As Vue names the event handlers of pages and of components; a build has numbers for them. */
const eventPlaces = /event handler$|runtime-[56]$/

/**
 * A link or a code may bring another address while the first screen is still on its way. Until that screen stands, the
 * router doesn't hear of the new address, and would then put its own in its place.
 */
function followLateAddress(): void {
  const { history } = router.options
  let known = history.location
  const stop = router.beforeResolve(() => {
    if (history.location !== known) return (known = history.location)
  })
  router.isReady().then(stop, stop)
}

/** The cover goes when a screen stands. Where none arrives, the guard brings it back, and it says so. */
function uncoverFirstScreen(): void {
  router.afterEach((_to, _from, failure) => {
    if (!failure) document.querySelector('body > .init-loading')?.remove()
  })
}

/**
 * A link from another system signs its visitor in. The first navigation replaces the address: it is read before. Where
 * the visitor is led before the start page stands, they would come to the guide first.
 */
function signInOutsideVisitor(): void {
  if (!isEntranceLink()) return
  const link = location.href
  outsideSignIn.isUnderWay = true
  Promise.all([import('./start/resourceLogin'), router.isReady()])
    .then(([{ resourceLogin }]) => resourceLogin(link))
    .catch(async (failure: unknown) => {
      console.error(failure)
      // The first screen would take away what the learner reads.
      await router.isReady().catch(console.warn)
      // Only the link knows the way: a fresh page begins with it.
      cleanAddress(link)
      window.showStartFailure()
    })
}
