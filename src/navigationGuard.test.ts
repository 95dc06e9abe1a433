import { createPinia, setActivePinia } from 'pinia'
import { expect, it, vi } from 'vitest'
import { createRouter, createWebHashHistory } from 'vue-router'
import { showFailure } from './commons/failure'
import { connectRouter, openPath } from './commons/navigation/screens'
import { showToast } from './commons/toast'
import { guardNavigation } from './navigationGuard'

vi.mock('./commons/toast')

it('of a screen that does not arrive, the learner hears once, and only where no fresh page brings it', async () => {
  setActivePinia(createPinia())
  sessionStorage.setItem('prestart', 'true')
  const component = { render: () => null }
  const lost = (): Promise<typeof component> => Promise.reject(new Error('Importing a module script failed.'))
  const router = createRouter({
    history: createWebHashHistory(),
    routes: [
      { path: '/home', component },
      { path: '/lost', component: lost, meta: { auth: false } },
    ],
  })
  connectRouter(router)
  guardNavigation(router)
  await openPath('/home')
  let answer = (_: Response): void => undefined
  vi.stubGlobal('fetch', () => new Promise<Response>((resolve) => (answer = resolve)))

  // As every tap does whose failure nobody catches.
  await openPath('/lost').catch(showFailure)
  expect(showToast).not.toHaveBeenCalled()
  answer(new Response(null, { status: 503 }))
  await vi.waitFor(() => expect(showToast).toHaveBeenCalledOnce())
})
