import { beforeAll, beforeEach, expect, it, vi } from 'vitest'
import { showToast } from '@/commons/toast'
import { tidyPhoneNumbers } from './phoneNumbers'

vi.mock('@/commons/toast')
beforeAll(tidyPhoneNumbers)
beforeEach(() => void vi.mocked(showToast).mockReset())

// "|" is the cursor, behind what has just been written.
function write(autocomplete: AutoFill, written: string, data?: string, inputMode = ''): string {
  const field = document.createElement('input')
  field.inputMode = inputMode
  field.autocomplete = autocomplete
  document.body.replaceChildren(field)
  field.focus()
  field.value = written.replace('|', '')
  field.setSelectionRange(written.indexOf('|'), written.indexOf('|'))
  field.dispatchEvent(new InputEvent('input', { bubbles: true, data }))
  const cursor = field.selectionStart!
  return `${field.value.slice(0, cursor)}|${field.value.slice(cursor)}`
}

it.each([
  ['138 0013 8000|', '13800138000|'],
  ['+86 138-0013-8000|', '13800138000|'],
  ['008613800138000|', '13800138000|'],
  ['861380013800|', '1380013800|'],
  ['|8612345678', '|8612345678'],
  ['\u202d138\u00a00013\u00a08000\u202c|', '13800138000|'],
  ['|+86 138 0013 8000', '|13800138000'],
  ['1380 |0138000', '1380|0138000'],
  ['138009|138000', '13800|138000'],
  ['13900139000|13800138000', '|13800138000'],
  ['１３８ ００１３|８０００', '1380013|8000'],
  ['lin.xiaowen@firm.example|', 'lin.xiaowen@firm.example|'],
])('"%s" is taken as "%s"', (written, taken) => {
  expect(write('tel-national', written)).toBe(taken)
})

it.each([
  ['+86 138 0013 8000|', '13800138000|'],
  ['１３８００１３８０００|', '13800138000|'],
  ['13800138000-|', '13800138000-|'],
  ['1001-2026001|', '1001-2026001|'],
  ['138 0013|', '138 0013|'],
  ['电工 138 0013 8000|', '电工 138 0013 8000|'],
])('in a field for an account, "%s" is taken as "%s"', (written, taken) => {
  expect(write('username', written)).toBe(taken)
})

it('a number that is pasted into a filled field takes its place, and others are told to be too long', () => {
  expect(write('tel', '13900139000+86 138 0013 8000|', '+86 138 0013 8000')).toBe('13800138000|')
  expect(showToast).not.toHaveBeenCalled()
  expect(write('tel', '139001390000571|', '0571')).toBe('13900139000|')
  expect(showToast).toHaveBeenCalledWith('最多 11 字')
})

it('a code or a postcode gets plain digits, and keeps the rest', () => {
  expect(write('one-time-code', '１２３ 4|５６', undefined, 'numeric')).toBe('123 4|56')
})
