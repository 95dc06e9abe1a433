/*
 * Runs the banner functions against the demo backend, whose `trouble` control delays or replaces
 * single answers. The tests cover pictures that come in time, late or not at all, and then what a
 * tap opens. `openItem` is mocked, so a tap is only recorded.
 */
import { expect, it, vi } from 'vitest'
import { openItem } from '@/store/openItem'
import { useDemoBackend } from '../../../tests/demoBackend'
import { getActivityBannerAction, gotoBanner } from './banners'

vi.mock('@/store/openItem', () => ({ openItem: vi.fn() }))

const { backend, signInColleague } = useDemoBackend()

it('banners wait for the pictures of what they lead to, but not for long', async () => {
  signInColleague()
  const [live] = await getActivityBannerAction()
  expect(live).toMatchObject({ targetId: 'live-service', coverId: 'app/covers/customer-talk.svg' })

  // Five seconds are well beyond the one second that banners wait, so the broadcast stays without
  // a picture. The exam keeps its own, as that comes with the banner and needs no look-up.
  backend().controls.trouble({ path: 'gensee/front/find-by-ids', delay: 5000 })
  const [sameLive, exam] = await getActivityBannerAction()
  expect([sameLive?.coverId, exam?.coverId]).toEqual([undefined, 'app/covers/fire-safety.svg'])
})

it('a banner stands although what it leads to is gone', async () => {
  signInColleague()
  backend().controls.trouble({ path: 'gensee/front/find-by-ids', body: '[null]' })
  expect((await getActivityBannerAction())[0]).toMatchObject({ targetId: 'live-service', coverId: undefined })
})

it('a banner leads into a broadcast through its entry check, and to a promoted activity with the session', async () => {
  signInColleague()
  await gotoBanner({ id: 'banner', type: 2, targetId: 'live-service', name: '' })
  expect(openItem).toHaveBeenCalledWith({ kind: 'live', id: 'live-service' })

  // `{token}` must reach `openItem` unfilled, together with `getsSession`.
  const url = `${location.origin}/fair?t={token}`
  await gotoBanner({ id: 'banner', type: 6, targetId: 'fair', name: '', url })
  expect(openItem).toHaveBeenLastCalledWith({ kind: 'outsideActivity', id: 'fair', url, getsSession: true })
})
