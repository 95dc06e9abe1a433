import { createApp } from 'vue'
import { setToastDefaultOptions } from 'vant/es/toast'
import 'vant/es/toast/style'
import './assets/tokens.css'
import './assets/base.css'
import App from './App.vue'
import { connectSession } from './commons/request'
import { guardNavigation } from './navigationGuard'
import { router } from './routes'
import { recordVisit } from './start/loginRecord'
import { restoreUser } from './start/restoreUser'
import { scaleLayout } from './start/scaleLayout'
import { createStores } from './store'
import { useLoginStore } from './store/sys/login'

/** Builds the app and puts it into the hosting page. */
export function setup(): void {
  scaleLayout()
  setToastDefaultOptions({ position: 'bottom', duration: 2000 })

  const app = createApp(App)
  app.use(createStores())
  const login = useLoginStore()
  connectSession({
    token: () => login.authorization,
    refused: (refusal) => void login.sessionRefused(refusal),
  })
  guardNavigation(router)
  app.use(router)
  restoreUser()
  app.mount('#app')
  document.querySelector('.init-loading')?.remove()
  recordVisit()
  // The first screen need not wait for what the phone may tell later.
  void import('./start/deviceEvents').then(({ followDevice }) => followDevice())
}
