import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { createMemoryHistory, createRouter, RouterView } from 'vue-router'
import { showMessageBox } from '../messageBox'
import { currentRoute } from '../navigation/history'
import { connectRouter, openPath } from '../navigation/screens'
import { connectSession } from '../request'
import { useAskBeforeLeaving } from './useAskBeforeLeaving'

vi.mock('../messageBox', () => ({ showMessageBox: vi.fn(() => Promise.resolve(false)) }))

const losesText = { setup: () => useAskBeforeLeaving(() => true, String), template: '<main />' }

it('whoever would lose something is asked, but not once they have to sign in again', async () => {
  let token = 'Bearer__1'
  connectSession({ token: () => token, refused: () => undefined })
  const routes = [
    { path: '/form', component: losesText },
    { path: '/:screen?', component: { template: '<main />' } },
  ]
  const router = createRouter({ history: createMemoryHistory(), routes })
  connectRouter(router)
  mount(RouterView, { global: { plugins: [router] } })
  await openPath('/form')

  await openPath('/home')
  expect(showMessageBox).toHaveBeenCalledOnce()
  expect(currentRoute().path).toBe('/form')

  token = ''
  await openPath('/login')
  expect(showMessageBox).toHaveBeenCalledOnce()
  expect(currentRoute().path).toBe('/login')
})
