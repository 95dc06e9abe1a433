import { expect, it } from 'vitest'
import { partnerAddress } from './partnerAddress'

it.each([
  {
    lesson: 'https://site.example/x/course?id=42',
    address: 'https://site.example/partner/42?fromUri=https%3A%2F%2Fsite.example%2Fx%2Fcourse',
  },
  { lesson: 'https://site.example/x/course', address: 'https://site.example/x/course' },
])('$lesson is opened at $address', ({ lesson, address }) => {
  expect(partnerAddress(lesson)).toBe(address)
})
