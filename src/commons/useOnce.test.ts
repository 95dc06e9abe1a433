import { expect, it, vi } from 'vitest'
import { useOnce } from './useOnce'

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
