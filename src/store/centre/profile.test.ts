import { expect, it, vi } from 'vitest'
import { expectArrival, noteArrival } from '@/commons/arrivals'
import { setGlobal } from '@/commons/root'
import { wait } from '@/commons/time/wait'
import { startApp, useDemoBackend } from '../../../tests/demoBackend'
import { useLoginStore } from '../account/login'
import { useProfileStore } from './profile'

const { backend, signInColleague } = useDemoBackend()

function signIn(account: string): void {
  const { company, sessions } = backend().demo
  const member = company.findMember(account)!
  useLoginStore().authorization = `Bearer__${sessions.open(member)}`
  setGlobal({ currentUser: member })
}

it('the year is summed up from what the platform counts, and a part that fails stays as it was', async () => {
  signIn('learner')
  const body = JSON.stringify({ studyTime: [3600, 1800, 900], integral: { study: 5, exam: 7, gift: null } })
  backend().controls.trouble({ path: 'progress/statistics', body, times: 1 })
  const ofClasses = JSON.stringify({ courseHour: 36, credit: '12.5' })
  backend().controls.trouble({ path: 'course-hour-and-credit', body: ofClasses })
  const profile = useProfileStore()
  await profile.loadCentre()
  expect(profile.currYear).toEqual({ points: 12, studySeconds: 5400, classHours: 36, credits: 12.5 })

  startApp()
  signIn('learner')
  backend().controls.trouble({ path: 'progress/statistics', status: 500 })
  backend().controls.trouble({ path: 'profile/task', status: 500 })
  const next = useProfileStore()
  next.$patch({ currYear: { points: 12 }, profileTaskList: [{ name: 'Known' }] })
  await next.loadCentre()
  expect(next.currYear).toMatchObject({ points: 12, credits: 12.5 })
  expect(next.profileTaskList).toMatchObject([{ name: 'Known' }])
})

it('points earned anywhere show with the next visit, a second look costs no request', async () => {
  signIn('learner')
  const profile = useProfileStore()
  const answer = (points: number): void =>
    backend().controls.trouble({
      path: 'progress/statistics',
      body: JSON.stringify({ studyTime: [], integral: { exam: points } }),
      times: 1,
    })
  answer(900)
  await profile.loadCentre()
  answer(920)
  await profile.loadCentre()
  expect(profile.currYear.points).toBe(900)

  const now = performance.now()
  const clock = vi.spyOn(performance, 'now').mockReturnValue(now + 61_000)
  await profile.loadCentre()
  clock.mockRestore()
  expect(profile.currYear.points).toBe(920)

  answer(950)
  noteArrival()
  await profile.loadCentre()
  expect(profile.currYear.points).toBe(950)
})

it('what the learner has just finished is no task any more, though the platform hears of it only now', async () => {
  const { name: account } = signInColleague()
  const names = async (): Promise<string[]> => {
    await useProfileStore().loadCentre()
    return useProfileStore().profileTaskList.map(({ name }) => name)
  }
  expect(await names()).toContain('消防安全入门')
  const finish = backend().demo.commands.get('finish')!.does
  expectArrival(wait(100).then(() => finish({ account, id: 'fire-safety', minutes: '0' })))
  expect(await names()).not.toContain('消防安全入门')
})

it('whoever leads their first colleague has the role without a new start', async () => {
  signIn('learner')
  const profile = useProfileStore()
  await profile.checkRoles()
  expect(profile.heldRoles).toEqual([])
  const team = JSON.stringify({ items: [{ id: 'colleague-7' }], recordCount: 1 })
  backend().controls.trouble({ path: 'member-superior', body: team })
  await profile.checkRoles()
  expect(profile.heldRoles).toEqual(['supervisor'])
})

it('a role that is answered after the learner has left is nobody’s', async () => {
  let answer = (): void => undefined
  const until = new Promise<void>((resolve) => (answer = resolve))
  backend().controls.trouble({ path: 'member-superior', until })
  signIn('manager')
  const profile = useProfileStore()
  const checks = profile.checkRoles()
  signInColleague()
  answer()
  await checks
  expect(profile.heldRoles).toEqual([])
})
