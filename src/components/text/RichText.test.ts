import { mount } from '@vue/test-utils'
import { expect, it, vi } from 'vitest'
import { linkOpener } from './linkOpener'
import RichText from './RichText.vue'

// The test's page knows no styles to filter.
vi.mock('@/commons/html/xssFilter', () => ({ xssFilter: (html: string) => html }))

it.each([
  { html: '<a href="/a">Words</a>', opens: '/a' },
  { html: '<a href="www.example.com">Words</a>', opens: 'https://www.example.com' },
  { html: '<a>www.example.com/b</a>', opens: 'https://www.example.com/b' },
  { html: '<a>Chapter 1</a>', opens: undefined },
])('$html opens $opens', async ({ html, opens }) => {
  const open = vi.fn(() => Promise.resolve())
  const text = mount(RichText, { props: { html }, global: { provide: { [linkOpener as symbol]: open } } })
  await text.get('a').trigger('click')
  expect(open.mock.calls).toEqual(opens ? [[opens]] : [])
})
