import { afterEach, expect, it, vi } from 'vitest'
import '@/commons/dialog'
import { whileItArrives } from './whileItArrives'

afterEach(() => vi.useRealTimers())

it('no box stays of a file that comes just as its box opens', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout'] })
  let arrive = (_file: string): void => undefined
  const arrival = new Promise<string>((resolve) => (arrive = resolve))
  const file = whileItArrives(() => ({ progress: 0, total: 1 }), arrival)
  vi.advanceTimersByTime(300)
  vi.useRealTimers()
  arrive('file')
  expect(await file).toBe('file')
  await vi.waitFor(() => expect(document.querySelector('.van-dialog')).not.toBeNull())
  await vi.waitFor(() =>
    expect(document.querySelector<HTMLElement>('.van-dialog')!.style.display).toBe('none'),
  )
})
