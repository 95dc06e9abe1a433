/*
 * Mounts small button screens around useSentCode and checks, on faked time, how long each must
 * wait for another code. The screens share one receiver, and the button's text is secondsLeft. The
 * waiting times lie in session storage by kind and receiver, so each step builds on the ones
 * before it and their order matters.
 */
import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { defineComponent, h, nextTick, ref } from 'vue'
import { useSentCode } from './useSentCode'

const number = ref('13800000001')
const screens = {
  signIn: screenFor('signIn'),
  registration: screenFor('registration'),
}

function screenFor(kind: 'signIn' | 'registration') {
  return defineComponent(() => {
    const { send, secondsLeft } = useSentCode(
      kind,
      () => number.value,
      async () => '',
    )
    return () => h('button', { onClick: () => send() }, secondsLeft.value)
  })
}

it('each number has its own wait for each kind of code, which counts on from screen to screen', async () => {
  vi.useFakeTimers()
  const shown = ref<keyof typeof screens>('registration')
  const app = mount(() => h(screens[shown.value]))
  const open = async (screen: keyof typeof screens): Promise<void> => {
    shown.value = screen
    await nextTick()
  }
  await app.get('button').trigger('click')
  await vi.advanceTimersByTimeAsync(10_000)
  expect(app.text()).toBe('109')

  await open('signIn')
  expect(app.text()).toBe('0')
  await app.get('button').trigger('click')
  await vi.advanceTimersByTimeAsync(20_000)
  expect(app.text()).toBe('99')

  // Registration began with 120 seconds; 10, 20 and 1 have gone by, so 89 remain, and the text
  // runs one lower: 88.
  await open('registration')
  await vi.advanceTimersByTimeAsync(1000)
  expect(app.text()).toBe('88')

  const mistyped = number.value
  number.value = '13800000002'
  await nextTick()
  expect(app.text()).toBe('0')
  await app.get('button').trigger('click')
  await vi.advanceTimersByTimeAsync(1000)
  expect(app.text()).toBe('118')
  number.value = mistyped
  await nextTick()
  expect(app.text()).toBe('87')
})
