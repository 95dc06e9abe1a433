import { nextTick, ref } from 'vue'
import { expect, it, vi } from 'vitest'
import { root } from '../root'
import { useLoaded } from './useLoaded'

it('another object takes the place of the first, however late the first one comes', async () => {
  const id = ref('a')
  const answers: Record<string, (name: string) => void> = {}
  const { value, status } = useLoaded(
    () => id.value,
    (wanted) => new Promise<string>((resolve) => (answers[wanted] = resolve)),
  )
  id.value = 'b'
  await nextTick()
  answers.b!('the second')
  answers.a!('the first')
  await vi.waitFor(() => expect(status.value).toBe('ready'))
  expect(value.value).toBe('the second')
})

it('asked for again before it stands, the first answer shows until the next one is there', async () => {
  const answers: ((text: string) => void)[] = []
  const { value, reload } = useLoaded(
    () => 'id',
    () => new Promise<string>((resolve) => answers.push(resolve)),
  )
  void reload()
  answers[0]!('old')
  await vi.waitFor(() => expect(value.value).toBe('old'))
  answers[1]!('new')
  await vi.waitFor(() => expect(value.value).toBe('new'))
  expect(answers).toHaveLength(2)
})

it('a failed reload leaves what stands', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const fetchIt = vi.fn().mockRejectedValueOnce(new Error('no network')).mockResolvedValueOnce('news')
  const { value, status, reload } = useLoaded(() => 'id', fetchIt)
  await vi.waitFor(() => expect(status.value).toBe('failed'))
  expect(await reload()).toBe(true)

  fetchIt.mockRejectedValueOnce(new Error('no network'))
  expect(await reload()).toBe(false)
  expect([status.value, value.value]).toEqual(['ready', 'news'])
})

it('an answer that doesn’t know what the learner has changed meanwhile is asked for again', async () => {
  const answers: ((likes: number) => void)[] = []
  const { value, reload } = useLoaded(
    () => 'id',
    () => new Promise<number>((resolve) => answers.push(resolve)),
  )
  answers[0]!(1)
  await vi.waitFor(() => expect(value.value).toBe(1))

  void reload()
  value.value = 2
  answers[1]!(1)
  await vi.waitFor(() => expect(answers).toHaveLength(3))
  expect(value.value).toBe(2)

  // Once: a screen that adds to its value each time would never show anything new.
  value.value = 3
  answers[2]!(4)
  await vi.waitFor(() => expect(value.value).toBe(4))
  expect(answers).toHaveLength(3)
})

it('without a value, a reload shows that it runs; what has failed comes once the network is back', async () => {
  vi.spyOn(console, 'error').mockImplementation(() => undefined)
  const fetchIt = vi.fn().mockRejectedValueOnce(new Error('no network'))
  const { value, status, reload } = useLoaded(() => 'id', fetchIt)
  await vi.waitFor(() => expect(status.value).toBe('failed'))

  fetchIt.mockRejectedValueOnce(new Error('no network')).mockResolvedValueOnce('news')
  const reloading = reload()
  expect(status.value).toBe('loading')
  await reloading
  root.isConnectNetwork = false
  await nextTick()
  root.isConnectNetwork = true
  await vi.waitFor(() => expect(value.value).toBe('news'))
  expect(fetchIt).toHaveBeenCalledTimes(3)
})
