import { beforeAll, expect, it } from 'vitest'
import { tidyPhoneNumbers } from './phoneNumbers'

beforeAll(tidyPhoneNumbers)

// "|" is the cursor, behind what has just been written.
it.each([
  ['138 0013 8000|', '13800138000|'],
  ['+86 138-0013-8000|', '13800138000|'],
  ['008613800138000|', '13800138000|'],
  ['\u202d138\u00a00013\u00a08000\u202c|', '13800138000|'],
  ['|+86 138 0013 8000', '|13800138000'],
  ['1380 |0138000', '1380|0138000'],
  ['138009|138000', '13800|138000'],
  ['13900139000|13800138000', '|13800138000'],
  ['lin.xiaowen@firm.example|', 'lin.xiaowen@firm.example|'],
])('"%s" is taken as "%s"', (written, taken) => {
  const field = document.createElement('input')
  field.autocomplete = 'tel-national'
  document.body.replaceChildren(field)
  field.focus()
  field.value = written.replace('|', '')
  field.setSelectionRange(written.indexOf('|'), written.indexOf('|'))
  field.dispatchEvent(new Event('input', { bubbles: true }))
  const cursor = field.selectionStart!
  expect(`${field.value.slice(0, cursor)}|${field.value.slice(cursor)}`).toBe(taken)
})
