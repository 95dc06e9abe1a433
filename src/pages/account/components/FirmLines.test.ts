import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { linkOpener } from '@/components/text/linkOpener'
import FirmLines from './FirmLines.vue'

// The test's page knows no styles to filter.
vi.mock('@/commons/html/xssFilter', () => ({ xssFilter: (html: string) => html }))

it('a link in the line with the number opens over the app, and calls nobody', async () => {
  const open = vi.fn(() => Promise.resolve())
  const msgThree = '<a href="https://registry.example/7">ICP 05012345</a>'
  const lines = mount(FirmLines, {
    props: { info: { msgThree } },
    global: { provide: { [linkOpener as symbol]: open } },
  })
  await vi.waitFor(() => lines.get('a'))
  const tap = new MouseEvent('click', { bubbles: true, cancelable: true })
  lines.get('a').element.dispatchEvent(tap)
  expect(tap.defaultPrevented).toBe(true)
  expect(open).toHaveBeenCalledWith('https://registry.example/7')
  expect(location.href).not.toContain('tel:')
})
