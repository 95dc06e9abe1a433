/*
 * Checks the address on the shared bill card for a user whose picture path holds signs with a
 * meaning in addresses.
 */
import { expect, it, vi } from 'vitest'
import { changeUser } from '@/commons/session/currentUser'
import { cardToShare } from './cardToShare'

// Only `isBrowser` is replaced; the rest of the environment stays real.
vi.mock('@/commons/env', async (original) => ({ ...(await original<object>()), isBrowser: false }))

it('keeps a picture with odd signs in its path from cutting off the address', () => {
  changeUser({
    id: 'lin',
    rootOrganization: { id: 'firm', name: '' },
    headPortraitPath: 'head/我 & 你#1.png?x=1',
  })
  const { url } = cardToShare({ memberName: '林晓雯' }, 2025)
  expect(url.split('#/studybill?')[1]).toBe(
    'id=firm&personId=lin&bgUrl=head/我%20%26%20你%231.png?x=1&type=1',
  )
})
