import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { linkOpener } from '@/components/text/linkOpener'
import FirmLines from './FirmLines.vue'

// The test's page knows no styles to filter.
vi.mock('@/commons/html/xssFilter', () => ({ xssFilter: (html: string) => html }))

it.each([
  { msgThree: '<a href="https://registry.example/7">ICP 05012345</a>', opens: 'https://registry.example/7' },
  { msgThree: '<a href="www.firm.example">since 1998</a>', opens: 'www.firm.example' },
  { msgThree: '<a href="#">400-820-8888</a>', calls: 'tel:4008208888' },
])('a tap on $msgThree leads where it says, and the app stays', async ({ msgThree, opens, calls }) => {
  const open = vi.fn(() => Promise.resolve())
  const call = vi.spyOn(location, 'href', 'set').mockReturnValue()
  const lines = mount(FirmLines, {
    props: { info: { msgThree } },
    global: { provide: { [linkOpener as symbol]: open } },
  })
  await vi.waitFor(() => lines.get('a'))
  const tap = new MouseEvent('click', { bubbles: true, cancelable: true })
  lines.get('a').element.dispatchEvent(tap)
  expect(tap.defaultPrevented).toBe(true)
  expect(open.mock.calls).toEqual(opens ? [[opens]] : [])
  expect(call.mock.calls).toEqual(calls ? [[calls]] : [])
  call.mockRestore()
})
