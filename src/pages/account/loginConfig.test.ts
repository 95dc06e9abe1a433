import { expect, it } from 'vitest'
import type { LocationQuery } from 'vue-router'
import { modesOf } from './loginConfig'
import { loginPathOf } from './loginPath'

it.each([
  { rule: {}, shows: 'password' },
  { rule: { mobileValue: 0, accountValue: 0 }, shows: 'password' },
  { rule: { mobileValue: 1, accountValue: 0, switch: true }, shows: 'code' },
  { rule: { mobileValue: '1', accountValue: '1', switch: true }, shows: 'password, code' },
  { rule: { mobileValue: 1, accountValue: 1, switch: false }, shows: 'code, password' },
  {
    rule: { mobileValue: 1, accountValue: 1, style: 'style-2', switch: false, switch2: true },
    shows: 'password, code',
  },
])('the rule $rule offers: $shows', ({ rule, shows }) => {
  const { displayDynamic, loginTypeSwitch } = modesOf(rule)
  const modes = displayDynamic ? ['password', 'code'] : ['code', 'password']
  expect(modes.slice(0, loginTypeSwitch ? 2 : 1).join(', ')).toBe(shows)
})

it.each([
  { query: {}, path: '' },
  { query: { baodao: '1' }, path: '' },
  { query: { loginPath: '/home?classId=1' }, path: '/home?classId=1' },
  {
    query: { loginPath: '/home?classId=1', signId: '2', timeStamp: '3' },
    path: '/home?classId=1&signId=2&timeStamp=3',
  },
  { query: { loginPath: '/home?classId=1', signId: '2' }, path: '/home?classId=1' },
  { query: { loginPath: '/home?classId=1', baodao: '4' }, path: '/home?classId=1&baodao=4' },
])('the link $query leads to "$path"', ({ query, path }) => {
  expect(loginPathOf(query as LocationQuery)).toBe(path)
})
