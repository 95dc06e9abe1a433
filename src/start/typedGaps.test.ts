/*
 * Types a word with the gaps of Apple's keyboard into a field bound by Vue's `vModelText`, and
 * checks that `closeTypedGaps` mends the field, the bound value and the cursor alike.
 */
import { mount } from '@vue/test-utils'
import { beforeAll, expect, it } from 'vitest'
import { ref, vModelText, withDirectives, h } from 'vue'
import { closeTypedGaps } from './typedGaps'

beforeAll(closeTypedGaps)

it.each([
  { tag: 'input', told: ['compositionend'] },
  { tag: 'textarea', told: ['change'] },
])('what stays of a word in a $tag has no gaps once $told is told', async ({ tag, told }) => {
  const account = ref('')
  const form = mount(
    () =>
      withDirectives(h(tag, { 'onUpdate:modelValue': (text: string) => (account.value = text) }), [
        [vModelText, account.value],
      ]),
    { attachTo: document.body },
  )
  const field = form.element as HTMLInputElement
  const tell = (type: string): boolean => field.dispatchEvent(new Event(type, { bubbles: true }))
  field.focus()
  tell('compositionstart')
  field.value = 'xiao\u2006wen\u2006lin+7'
  // The cursor stands behind the second gap: of the 9 characters before it two are gaps, so it has
  // to end at 7.
  field.setSelectionRange(9, 9)
  // Vue leaves this event alone while a word is being composed, so `account` is still empty until
  // `told` comes.
  tell('input')
  told.forEach(tell)
  expect(account.value).toBe('xiaowenlin+7')
  expect(field.value).toBe('xiaowenlin+7')
  expect(field.selectionStart).toBe(7)
  form.unmount()
})
