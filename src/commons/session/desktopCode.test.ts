import { expect, it } from 'vitest'
import type { Member } from '@/api/settings'
import { setGlobal } from '../root'
import { desktopKeyOf } from './desktopCode'

it.each<{ firm?: string | number; isTaken: boolean }>([
  { firm: '8001001', isTaken: true },
  { firm: 8001001, isTaken: true },
  { firm: 8001002, isTaken: false },
  { firm: undefined, isTaken: false },
])('a learner of the firm $firm takes its desktop code: $isTaken', ({ firm, isTaken }) => {
  setGlobal(firm ? { currentUser: { rootOrganization: { id: firm } } as unknown as Member } : {})
  const key = (): string => desktopKeyOf('https://a.bc/pc?loginUUid=7&organizationId=8001001')
  if (isTaken) expect(key()).toBe('7')
  else expect(key).toThrow()
})
