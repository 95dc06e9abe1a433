/*
 * Checks that a link handed over while `/prestart` is shown is held back and followed only after
 * the move to `/home`. The faked plugin answers at once, so the link is there before the start is
 * over. Type 2 with id 7 has to end at `/subject/7`.
 */
import { expect, it, vi } from 'vitest'
import { createRouter, createWebHashHistory } from 'vue-router'
import { currentRoute } from '@/commons/navigation/history'
import { connectRouter, openPath } from '@/commons/navigation/screens'
import type * as Plugin from '@/commons/plugin'
import { getSchemeURL } from './deepLinks'

vi.mock('@/commons/plugin', async (original) => ({
  ...(await original<typeof Plugin>()),
  startPlugin: (_action: string, { iosSuc }: Plugin.PluginCall) =>
    (iosSuc as (link: string) => void)('https://app.example/open?id=7&type=2'),
}))

it('a link that has started the app opens once the start pages have led on', async () => {
  const component = { render: () => null }
  const routes = ['prestart', 'home'].map((name) => ({ path: `/${name}`, name, component }))
  const router = createRouter({ history: createWebHashHistory(), routes })
  let bringOthers = (): void => undefined
  connectRouter(router, async () => {
    await new Promise<void>((resolve) => (bringOthers = resolve))
    router.addRoute({ path: '/subject/:id', name: 'subject-detail-index', component })
  })

  await openPath('/prestart')
  getSchemeURL()
  await openPath('/home')
  await vi.waitFor(() => {
    // This stays the empty function until the callback above has run, so each retry calls it
    // again; only the real resolver lets the subject route be added.
    bringOthers()
    expect(currentRoute().path).toBe('/subject/7')
  })
})
