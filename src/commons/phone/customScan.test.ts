import { afterEach, expect, it, vi } from 'vitest'
import { customScanner } from './customScan'

afterEach(() => {
  sessionStorage.clear()
  vi.restoreAllMocks()
})

it.each([
  { visit: { qrSwitch: 1, companyId: 'firm-7_a' }, loads: true },
  { visit: { qrSwitch: '1', companyId: 'firm' }, loads: true },
  { visit: { qrSwitch: 0, companyId: 'firm' }, loads: false },
  { visit: { qrSwitch: 1 }, loads: false },
  { visit: { qrSwitch: 1, companyId: '/../../human/file/7' }, loads: false },
])("a visit with $visit loads the firm's scanner: $loads", async ({ visit, loads }) => {
  sessionStorage.setItem('freeAuthAppScan', JSON.stringify(visit))
  const append = vi.spyOn(document.head, 'append').mockImplementation((script) => {
    ;(script as HTMLScriptElement).onload?.(new Event('load'))
  })
  await customScanner()
  expect(append).toHaveBeenCalledTimes(loads ? 1 : 0)
})
