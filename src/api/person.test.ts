import { afterEach, expect, it, vi } from 'vitest'
import { root } from '@/commons/root'
import { useDemoBackend } from '../../tests/demoBackend'
import { getMemberInfo } from './centre/profile'
import { getEditAesDetail } from './contact'
import { editPersonApi, fetchPerson } from './person'

const { backend, signInColleague } = useDemoBackend()
afterEach(() => void vi.useRealTimers())

it('what learners have changed about themselves stays, though the platform reads from an older copy', async () => {
  vi.useFakeTimers({ toFake: ['Date'] })
  root.global.currentUser = signInColleague()
  const [person, member] = [await fetchPerson(), await getMemberInfo()]
  const { controls } = backend()
  controls.trouble({ path: 'member/edit-detail', body: JSON.stringify(person) })
  controls.trouble({ path: 'member/center', body: JSON.stringify(member) })
  controls.trouble({ path: 'edit-aes-detail', body: JSON.stringify(await getEditAesDetail()) })
  await editPersonApi({ summary: '每天带一个新人' })
  await editPersonApi({ name: '林晓雯' })
  await editPersonApi({ sex: 1 - (person.sex ?? 0), newEmail: 'lin@mail.example' })
  const changed = {
    fullName: '林晓雯',
    sex: 1 - (person.sex ?? 0),
    memberDetail: { summary: '每天带一个新人' },
  }
  expect(await fetchPerson()).toMatchObject(changed)
  expect(await getMemberInfo()).toMatchObject({ fullName: '林晓雯' })
  expect(await getEditAesDetail()).toMatchObject({ email: 'lin@mail.example' })

  // Another phone may have changed it since.
  vi.setSystemTime(Date.now() + 4000)
  expect(await getMemberInfo()).toMatchObject({ fullName: member.fullName })
  controls.calm()
  expect(await fetchPerson()).toMatchObject(changed)
})
