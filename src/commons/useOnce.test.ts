import { expect, it, vi } from 'vitest'
import { useOnce, useOnceEach } from './useOnce'

it('a double tap sends once, and a failure frees the button', async () => {
  let refuse: (reason: Error) => void = () => undefined
  const post = vi.fn(() => new Promise<string>((_, reject) => (refuse = reject)))
  const { run, isRunning } = useOnce(post)

  const first = run()
  expect(await run()).toBeUndefined()
  expect([post.mock.calls.length, isRunning.value]).toEqual([1, true])

  refuse(new Error('no network'))
  await expect(first).rejects.toThrow('no network')
  void run().catch(() => undefined)
  expect(post).toHaveBeenCalledTimes(2)
})

it('each row has a turn of its own', async () => {
  const post = vi.fn((_: string) => Promise.resolve())
  const { run, isRunning } = useOnceEach(post, (row) => row)
  const sent = [run('a'), run('a'), run('b')]
  expect([post.mock.calls, isRunning('a'), isRunning('c')]).toEqual([[['a'], ['b']], true, false])
  await Promise.all(sent)
  expect(isRunning('a')).toBe(false)
})

it('the tapped button says until the end that its task runs, whatever runs within it', async () => {
  document.body.innerHTML = '<button><b>send</b></button>'
  const button = document.querySelector('button')!
  const look = useOnce(() => Promise.resolve())
  let end = (): void => undefined
  const { run, isRunning } = useOnce(async () => {
    await look.run()
    await new Promise<void>((resolve) => (end = resolve))
  })

  button.addEventListener('click', () => void run(), { once: true })
  button.querySelector('b')!.click()
  await new Promise((resolve) => setTimeout(resolve))
  expect(button.hasAttribute('aria-busy')).toBe(true)
  end()
  await vi.waitFor(() => expect(isRunning.value).toBe(false))
  expect(button.hasAttribute('aria-busy')).toBe(false)
  // Nobody has tapped it.
  void run()
  expect(button.hasAttribute('aria-busy')).toBe(false)
})
