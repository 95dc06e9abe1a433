import { createApp } from 'vue'
import './assets/tokens.css'
import './assets/base.css'
import App from './App.vue'
import { isWechat } from './commons/env'
import { applyStoredLanguage } from './commons/language'
import { isResourcePlatform, isResourceSide, outsideSignIn } from './commons/address/outsideLinks'
import { connectSession } from './commons/request'
import { guardNavigation } from './navigationGuard'
import { router } from './routes'
import { recordVisit } from './start/loginRecord'
import { restoreUser } from './start/restoreUser'
import { dynamicCss, type Skin } from './commons/look/skin'
import { readJson } from './commons/storage'
import { createStores } from './store'
import { useLoginStore } from './store/account/login'

/** Builds the app and puts it into the hosting page. */
export function setup(): void {
  applyStoredLanguage()
  dynamicCss(readJson<Skin>('skinPeeler') ?? {})

  const app = createApp(App)
  app.use(createStores())
  const login = useLoginStore()
  connectSession({
    token: () => login.authorization,
    refused: (refusal) => void login.sessionRefused(refusal),
  })
  guardNavigation(router)
  signInOutsideVisitor()
  app.use(router)
  restoreUser()
  app.mount('#app')
  // The first screen is a file of its own: where it does not arrive, the cover says so.
  router.isReady().then(() => document.querySelector('.init-loading')?.remove(), window.showStartFailure)
  recordVisit()
  // The first screen need not wait for what the phone may tell later.
  void import('./start/deviceEvents').then(({ followDevice }) => followDevice())
  if (isWechat) void import('./start/weChat').then(({ followWeChat }) => followWeChat(router))
}

/** A link from another system signs its visitor in. The first navigation replaces the address: it is read before. */
function signInOutsideVisitor(): void {
  if (!isResourceSide() && !isResourcePlatform()) return
  const link = location.href
  outsideSignIn.isUnderWay = true
  import('./start/resourceLogin')
    .then(({ resourceLogin }) => resourceLogin(link))
    .catch(window.showStartFailure)
}
