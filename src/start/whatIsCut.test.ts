/*
 * Pastes, types and composes text in a field with a `maxlength`, and counts the toasts that
 * `tellWhatIsCut` shows. Its listeners sit on the document, so the events must bubble and the
 * field must be in the page.
 */
import { beforeAll, expect, it, vi } from 'vitest'
import { showToast } from '@/commons/toast'
import { tellWhatIsCut } from './whatIsCut'

vi.mock('@/commons/toast')
beforeAll(tellWhatIsCut)

function fieldOf(value: string, most?: number): HTMLInputElement {
  vi.mocked(showToast).mockReset()
  const field = document.createElement('input')
  document.body.replaceChildren(field)
  if (most) field.maxLength = most
  field.value = value
  field.setSelectionRange(value.length, value.length)
  return field
}

// In a field of 6, "12" and five pasted characters make 7, which is told. With "12" selected only
// the five count. The line break is trimmed off before counting, and a field without a limit has a
// `maxLength` of -1.
it.each([
  { most: 6, pasted: '1234567', isTold: true },
  { most: 6, pasted: '123456\n', isTold: false },
  { most: 6, value: '12', pasted: '34567', isTold: true },
  { most: 6, value: '12', isSelected: true, pasted: '34567', isTold: false },
  { pasted: '1234567', isTold: false },
])(
  '$pasted pasted into a field of $most with "$value": told $isTold',
  ({ most, value = '', isSelected, pasted, isTold }) => {
    const field = fieldOf(value, most)
    if (isSelected) field.select()
    const clipboardData = { getData: () => pasted }
    field.dispatchEvent(Object.assign(new Event('paste', { bubbles: true }), { clipboardData }))
    expect(showToast).toHaveBeenCalledTimes(Number(isTold))
  },
)

// A sixth character still fits. Empty `data` counts as one character, so 6 + 1 is told.
it.each([
  { value: '12345', data: '6', isTold: false },
  { value: '123456', data: '7', isTold: true },
  // As iPhones tell it.
  { value: '123456', data: '', isTold: true },
  { value: '123456', isSelected: true, data: '7', isTold: false },
])('"$data" typed behind "$value" in a field of 6: told $isTold', ({ value, isSelected, data, isTold }) => {
  const field = fieldOf(value, 6)
  if (isSelected) field.select()
  field.dispatchEvent(new InputEvent('beforeinput', { bubbles: true, inputType: 'insertText', data }))
  expect(showToast).toHaveBeenCalledTimes(Number(isTold))
})

it.each([
  { word: '晓雯', isTold: false },
  { word: '晓雯的', isTold: true },
])('a word counts once it is composed: $word, told $isTold', ({ word, isTold }) => {
  const field = fieldOf('1234', 6)
  const tell = (type: string, more: object) =>
    field.dispatchEvent(Object.assign(new Event(type, { bubbles: true }), more))
  tell('compositionstart', { data: '' })
  tell('beforeinput', { inputType: 'insertCompositionText', data: 'xiaowen' })
  // Longer than 6, as it may be during composing. What counts in the end is the 4 characters from
  // before plus the finished word: 晓雯 makes 6, 晓雯的 makes 7.
  field.value = '1234xiaowen'
  expect(showToast).not.toHaveBeenCalled()
  tell('compositionend', { data: word })
  expect(showToast).toHaveBeenCalledTimes(Number(isTold))
})
