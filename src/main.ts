import './polyfills'
import { getBlackBoxData } from './custom/customModules'
import { customRequire } from './custom/customRequire'
import { renewSessionCookie, takeLinkToken } from './commons/session/sessionToken'
import { scaleLayout } from './start/scaleLayout'

/** A firm's own code comes first: it runs before anything of the app. The app's files load meanwhile. */
async function start(): Promise<void> {
  scaleLayout()
  takeLinkToken()
  renewSessionCookie()
  window.customRequire = customRequire
  await getBlackBoxData()
  await customRequire('app').catch(console.error)
  const { setup } = await import('./enter')
  await setup()
}

start().catch((failure: unknown) => {
  console.error(failure)
  window.showStartFailure()
})
