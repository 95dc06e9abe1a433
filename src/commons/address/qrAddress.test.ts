import { expect, it } from 'vitest'
import { qrLandingAddress } from './qrAddress'

it.each([
  {
    scanned: 'https://h/?routerPath=/x&organization=7',
    landing: 'https://h/#/qrScan?path1=/x&organization=7',
  },
  { scanned: 'https://h/?routerPath=/x#/', landing: 'https://h/#/qrScan?path1=/x' },
  {
    scanned: 'https://h/?routerPath=/study/course/detail/7?from=x',
    landing: 'https://h/#/qrScan?path1=%2Fstudy%2Fcourse%2Fdetail%2F7%3Ffrom%3Dx',
  },
  {
    scanned: 'https://h/?company_id=9#/a?routerPath=/y&b=1',
    landing: 'https://h/#/qrScan?path1=company_id%3D9%23%2Fa&path2=%2Fy&organization=9',
  },
  { scanned: 'https://h/#/home?from=scan', landing: null },
  { scanned: 'https://h/routerPath/?a=1', landing: null },
])('$scanned lands on $landing', ({ scanned, landing }) => {
  expect(qrLandingAddress(scanned)).toBe(landing)
})
