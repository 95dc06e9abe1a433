import { expect, it } from 'vitest'
import { findWebAddress } from './showOutsidePage'

it.each([
  { text: 'https://a.example/x?to=http://b.example', address: 'https://a.example/x?to=http://b.example' },
  { text: 'ftp://files.a.example/1.pdf', address: 'ftp://files.a.example/1.pdf' },
  { text: '报名请看 https://a.example/x', address: 'https://a.example/x' },
  { text: 'javascript:alert(1)//https://a.example', address: 'https://a.example' },
  { text: 'javascript:alert(1)', address: '' },
  { text: 'www.a.example', address: '' },
  { text: 'https://intranet/x', address: '' },
  { text: undefined, address: '' },
])('the web address in "$text" is "$address"', ({ text, address }) => {
  expect(findWebAddress(text)).toBe(address)
})
