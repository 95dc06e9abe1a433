import { expect, it, vi } from 'vitest'
import { getMyCollection } from '@/api/collections'
import { request } from '@/commons/request'
import { useDemoBackend } from '../../tests/demoBackend'
import { toggleCollected } from './collect'

const { backend, signInColleague } = useDemoBackend()

it('collected and taken back, only the present state counts', async () => {
  signInColleague()
  const course = { businessId: 'fire-safety', businessType: '1', collectName: '消防安全入门' } as const
  let shown: string | null = null
  // None of the taps is the second half of a double tap.
  let clock = 0
  vi.spyOn(performance, 'now').mockImplementation(() => (clock += 1000))
  const toggle = (): ReturnType<typeof toggleCollected> =>
    toggleCollected(course, { idNow: () => shown, show: (id) => (shown = id) })
  const collected = async (): Promise<string[]> =>
    (await getMyCollection('1', { page: 1, pageSize: 10 })).items.map(({ id }) => id)
  /** It arrives, but its answer gets lost, and the network with it. */
  const loseNetworkAfter = (method: 'POST' | 'DELETE'): void => {
    backend().controls.trouble({ path: 'system/collect', method, cut: 'answer', times: 1 })
    // The look before it still has an answer.
    backend().controls.trouble({ path: 'system/collect?', method: 'GET', delay: 0, times: 1 })
    backend().controls.trouble({ path: 'system/collect?', method: 'GET', cut: true })
  }

  loseNetworkAfter('POST')
  await expect(toggle()).rejects.toThrow()
  expect(shown).toBeFalsy()
  backend().controls.calm()
  expect(await toggle()).toBe('added')
  expect(await collected()).toEqual(['fire-safety'])

  // On another phone it was given up, and collected anew.
  await request.delete(`api/v1/system/collect/${shown}`)
  await request.post('api/v1/system/collect', course)
  loseNetworkAfter('DELETE')
  await expect(toggle()).rejects.toThrow()
  expect(shown).toBeTruthy()
  backend().controls.calm()
  expect(await toggle()).toBe('removed')
  expect(shown).toBeFalsy()
  expect(await collected()).toEqual([])

  // Right after a star was set, the platform still answers from an older copy.
  expect(await toggle()).toBe('added')
  backend().controls.trouble({ path: 'system/collect?', method: 'GET', body: '{}' })
  expect(await toggle()).toBe('removed')
  expect(await collected()).toEqual([])
})
