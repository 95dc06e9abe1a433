/*
 * Checks, against a demo backend, that answers matched to people or days by their place stay
 * matched when entries are empty or absent.
 */
import { expect, it } from 'vitest'
import { useDemoBackend } from '../../../tests/demoBackend'
import { getSignCounts } from './attendance'
import { getPosition } from './nominations'

const { backend, signInColleague } = useDemoBackend()

it.each([
  {
    path: 'find-by-members',
    answer: [null, { majoyPosition: { name: '店长', job: { name: '管理' } } }],
    read: () => getPosition(['one', 'two']),
    gives: [
      { name: '', job: '' },
      { name: '店长', job: '管理' },
    ],
  },
  { path: '/counts', answer: [null, 3, 1], read: () => getSignCounts('class'), gives: [0, 3, 1] },
])(
  'where the place in a list counts, an empty entry of $path moves none',
  async ({ path, answer, read, gives }) => {
    // Signing in and setting the prepared answer both come before `read()`, which is why the table
    // holds functions and not promises already under way.
    signInColleague()
    backend().controls.trouble({ path, body: JSON.stringify(answer) })
    expect(await read()).toEqual(gives)
  },
)

it('many people are asked for in portions, and a short answer moves nobody either', async () => {
  signInColleague()
  backend().controls.trouble({ path: 'find-by-members', body: '[{ "majoyPosition": { "name": "店长" } }]' })
  const names = (await getPosition(Array.from({ length: 52 }, String))).map(({ name }) => name)
  // The 52 are asked for as 50 and 2, and both requests get the same answer with one entry. So the
  // name stands at places 0 and 50, and the other 49 and 1 are filled with empty names.
  expect(names).toEqual(['店长', ...Array<string>(49).fill(''), '店长', ''])
})
