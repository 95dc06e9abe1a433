import { expect, it } from 'vitest'
import type { Trouble } from '../../demo/backend/controls'
import { useDemoBackend } from '../../tests/demoBackend'
import { getBlackBoxData } from './customModules'

const { backend } = useDemoBackend()

// Only the first start on a phone waits for the list: what it keeps, the later ones take.
it.each<{ what: string; answer: Omit<Trouble, 'path'>; kept: string | null }>([
  { what: 'nothing at all is an empty list', answer: { body: '' }, kept: '[]' },
  { what: 'no content is an empty list', answer: { status: 204, body: '' }, kept: '[]' },
  { what: 'a failure is none', answer: { status: 500, body: '' }, kept: null },
  { what: 'a web page is none', answer: { body: '<html>' }, kept: null },
  { what: 'a lost network is none', answer: { cut: true }, kept: null },
])('asked for the modules of a firm, $what', async ({ answer, kept }) => {
  backend().controls.trouble({ path: 'custom-config/front', ...answer })
  await getBlackBoxData()
  expect(localStorage.getItem('customModules')).toBe(kept)
  expect(window.tvlCustomModules?.modules).toEqual(kept ? [] : undefined)
})
