import { createApp, h, KeepAlive, nextTick, onBeforeUnmount, ref } from 'vue'
import { beforeEach, expect, it, vi } from 'vitest'
import { expectArrival, noteArrival } from '../arrivals'
import { useComeBack } from './useComeBack'

const askAgain = vi.fn()
const List = {
  name: 'TheList',
  setup() {
    useComeBack(askAgain)
    return () => h('ul')
  },
}

/** What the learner does on the other screen is sent when they leave it. */
let send: () => Promise<void>
const Course = {
  setup() {
    onBeforeUnmount(() => expectArrival(send()))
    return () => h('article')
  },
}

const screen = ref<'list' | 'course'>('list')
const app = createApp(() =>
  h(KeepAlive, { include: 'TheList' }, () => h(screen.value === 'list' ? List : Course)),
)
app.mount(document.createElement('div'))

async function show(name: 'list' | 'course'): Promise<void> {
  screen.value = name
  await nextTick()
}

beforeEach(async () => {
  vi.useFakeTimers()
  await show('course')
  askAgain.mockClear()
  return () => vi.useRealTimers()
})

it('whoever comes back finds what they have done there: it is asked for once the platform has it, and once only', async () => {
  let arrive = (): void => undefined
  send = () => new Promise((resolve) => (arrive = resolve))
  await show('list')
  await vi.advanceTimersByTimeAsync(4000)
  expect(askAgain).not.toHaveBeenCalled()
  arrive()
  await vi.advanceTimersByTimeAsync(10_000)
  expect(askAgain).toHaveBeenCalledTimes(1)
})

it('what takes long holds up the rest for a while, and is asked for when it has come', async () => {
  let arrive = (): void => undefined
  send = () => new Promise((resolve) => (arrive = resolve))
  await show('list')
  await vi.advanceTimersByTimeAsync(5000)
  expect(askAgain).toHaveBeenCalledTimes(1)
  arrive()
  await vi.advanceTimersByTimeAsync(0)
  expect(askAgain).toHaveBeenCalledTimes(2)
})

it('what arrives while the phone lies aside is asked for when it is taken up, also after a short rest', async () => {
  const turn = (isHidden: boolean): void => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(isHidden)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  send = () => Promise.resolve()
  await show('list')
  await vi.advanceTimersByTimeAsync(0)
  askAgain.mockClear()
  turn(true)
  noteArrival()
  await vi.advanceTimersByTimeAsync(1000)
  expect(askAgain).not.toHaveBeenCalled()
  for (const _rest of ['with news', 'without any']) {
    turn(false)
    await vi.advanceTimersByTimeAsync(1000)
    expect(askAgain).toHaveBeenCalledTimes(1)
    turn(true)
  }
  turn(false)
})

it('a screen that waits behind another one asks nothing', async () => {
  expectArrival(Promise.resolve())
  await vi.advanceTimersByTimeAsync(0)
  expect(askAgain).not.toHaveBeenCalled()
})
