import { setActivePinia } from 'pinia'
import { afterAll, beforeAll, beforeEach } from 'vitest'
import { createApp } from 'vue'
import { connectSession } from '@/commons/request'
import { forgetAsked } from '@/commons/session/askOnce'
import { createStores } from '@/store'
import { useLoginStore } from '@/store/account/login'
import { createBackend, type Backend } from '../demo/backend'
import type { DemoMember } from '../demo/backend/company'

/** Gives a unit test the real demo backend over HTTP, fresh stores and empty storage. */
export function useDemoBackend(): {
  backend: () => Backend
  /** Signs in a fresh colleague of `learner`, with nothing studied yet, or of somebody else; tells who it is. */
  signInColleague: (of?: string) => DemoMember
} {
  let backend: Backend
  let colleagues = 0

  beforeAll(async () => {
    backend = await createBackend({ fieldKey: import.meta.env.VITE_FIELD_KEY })
    const address = await backend.listen()
    ;(window as unknown as { happyDOM: { setURL: (url: string) => void } }).happyDOM.setURL(`${address}/`)
    window._domain_ = `${address}/app/share`
  })
  beforeEach(() => {
    localStorage.clear()
    sessionStorage.clear()
    backend.controls.calm()
    backend.controls.received().length = 0
    startApp()
  })
  afterAll(() => backend.close())

  return {
    backend: () => backend,
    signInColleague: (of = 'learner') => {
      const { company, sessions } = backend.demo
      const member = company.findMember(`${of}+${(colleagues += 1)}`)!
      useLoginStore().authorization = `Bearer__${sessions.open(member)}`
      return member
    },
  }
}

/** The stores as a new start of the app finds them: fresh, but for what the phone has kept. */
export function startApp(): void {
  forgetAsked()
  const pinia = createStores()
  // Without an app, the stores would know nothing of what is kept.
  createApp({}).use(pinia)
  setActivePinia(pinia)
  const login = useLoginStore()
  connectSession({
    token: () => login.authorization,
    refused: (refusal) => void login.sessionRefused(refusal),
  })
}
