import { AxiosError } from 'axios'
import { expect, it, vi } from 'vitest'
import { surely } from './surely'

const lost = new AxiosError('Network Error')

it('what has arrived although its answer was lost is not sent again, and what comes next is', async () => {
  const stored: string[] = []
  const send = vi.fn(async (name: string) => {
    stored.push(name)
    if (stored.length === 1) throw lost
  })
  const hasArrived = vi.fn(async (name: string) => stored.includes(name))
  hasArrived.mockRejectedValueOnce(lost)
  const add = surely(send, hasArrived)

  await expect(add('A')).rejects.toBe(lost)
  await add('A')
  expect(stored).toEqual(['A'])
  await add('A')
  expect(stored).toEqual(['A', 'A'])
})
