import { expect, it, vi } from 'vitest'
import { whosePage } from './whosePage'

vi.stubEnv('VITE_PLATFORM_HOSTS', 'https://learn.example')

it.each([
  { address: 'https://other.example/login?from=learn.example', whose: 'other.example' },
  { address: 'https://learn.example@other.example:8443/', whose: 'other.example:8443' },
  { address: 'https://learn.firm.example.sign-in.other.example/', whose: '…e.sign-in.other.example' },
  { address: 'https://lеarn.example/', whose: 'xn--larn-v4d.example' },
  { address: `${location.origin}/app/files/7/sign-in.html`, whose: '链接中的网页' },
  { address: 'https://learn.example/app/files/7/sign-in.html', whose: '链接中的网页' },
])('$address is of $whose', ({ address, whose }) => {
  expect(whosePage(address)).toBe(whose)
})
