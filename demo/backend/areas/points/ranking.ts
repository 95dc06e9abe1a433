/*
 * Ranks the members of an organization, and of all below it, by courses, study time, hours,
 * credits or points. Every route goes through `ranked`, which picks the members, works out their
 * amounts, drops those with nothing and sorts the rest. An amount is what the demo's own records
 * say plus, for numbered colleagues, a made-up past. Nothing is kept between requests, so what a
 * learner has just done counts at once.
 */
import type { RankType } from '@/api/points/rankings'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { createStudyRecords } from '../course/studyRecords.ts'
import { createEarnings } from './earnings.ts'
import { createPurses } from './purses.ts'
import { createDeeds, isDone } from '../record/deeds.ts'

type Scope = { Querystring: { organizationId: string; size?: string } }

/** Who has learned and earned most. */
export const ranking: Area = (app, { company, of, sessions }) => {
  const earnings = of(createEarnings)
  const studies = of(createStudyRecords)
  /** Whoever joins later competes, too, but only they themselves see it: each test brings colleagues of its own. */
  const everybody = [...company.members]

  const amounts: Record<RankType, (member: DemoMember) => number> = {
    course: (member) => of(createDeeds).listOf(member, 'course').filter(isDone).length,
    time: ({ id }) =>
      studies.logs.filter(({ memberId }) => memberId === id).reduce((sum, { seconds }) => sum + seconds, 0),
    hour: (member) => earnings.of(member, 1),
    credit: (member) => earnings.of(member, 0),
    // This is what is left after spending, so an order in the mall lowers the place. Asking for it
    // also books whatever was finished since the last time.
    integral: (member) => of(createPurses)(member).totalScore,
  }
  /** What colleagues whom nobody signs in as have done before the demo began. */
  const former: Record<RankType, number> = { course: 58, time: 190_000, hour: 64, credit: 76, integral: 0 }

  function amountOf(type: RankType, member: DemoMember): number {
    const place = Number(/^colleague-(\d+)$/.exec(member.id)?.[1] ?? -1)
    // Shares run from 0.03 to 0.99, scattered over the numbers; whoever is no numbered colleague
    // gets 0.
    const share = place < 0 ? 0 : (((place * 37) % 97) + 3) / 100
    // Squaring leaves a few far ahead and many behind. For `colleague-10` the share is 0.82, so
    // 0.6724 of 58 adds 39 courses. Points add nothing here, since the purses bring a past of
    // their own.
    return amounts[type](member) + Math.round(former[type] * share ** 2)
  }

  // Climbs from the member's organization through its parents until it meets the wanted one or
  // runs out of parents. The parents must not form a circle, or this never ends.
  function isIn(organizationId: string, below: string | undefined): boolean {
    if (!below || below === organizationId) return below === organizationId
    return isIn(organizationId, company.organizations.find(({ id }) => id === below)?.parentId)
  }

  function ranked(type: RankType, own: DemoMember, organizationId: string) {
    // The set keeps a member who was there from the beginning from being listed twice.
    return [...new Set([...everybody, own])]
      .filter(({ organization }) => isIn(organizationId, organization?.id))
      .map((member) => ({ member, amount: amountOf(type, member) }))
      .filter(({ amount }) => amount > 0)
      .sort((one, other) => other.amount - one.amount)
  }
  // Counts from 1; 0 means that the member is not in the list, be it for having nothing yet or for
  // belonging elsewhere. Members are compared as objects, so a copy would not be found.
  const rankOf = (list: ReturnType<typeof ranked>, own: DemoMember): number =>
    list.findIndex(({ member }) => member === own) + 1

  const lists: [type: RankType, path: string, field: string][] = [
    ['course', 'course-study/course-total/course-finish-count', 'count'],
    ['time', 'course-study/course-total/course-study-time', 'studyTime'],
    ['hour', 'system/course-hour/rank-app', 'courseHour'],
    ['credit', 'system/credit/rank-app', 'studyScore'],
    ['integral', 'system/integral-result/rank-app', 'totalScore'],
  ]
  for (const [type, path, field] of lists)
    app.get<Scope>(`/api/v1/${path}`, (request) => {
      const own = sessions.memberOf(request)
      const { organizationId, size = '100' } = request.query
      // The place is looked up in the whole list, not in the part that `size` leaves, so somebody
      // below the cut still learns theirs.
      const all = ranked(type, own, organizationId)
      const data = all.slice(0, Number(size)).map(({ member, amount }) => ({
        memberName: member.fullName,
        headPortrait: member.headPortraitPath,
        orgName: member.organization?.name,
        [field]: amount,
      }))
      // The older endpoints have one of their own for the learner's place.
      return type === 'course' || type === 'time' ? data : { data, rank: rankOf(all, own) }
    })

  const ownRank = '/api/v1/course-study/course-total'
  for (const [type, path] of [
    ['course', 'my-finish-count-rank'],
    ['time', 'my-study-time-rank'],
  ] as const)
    app.get<Scope>(`${ownRank}/${path}`, (request) => {
      const own = sessions.memberOf(request)
      const rank = rankOf(ranked(type, own, request.query.organizationId), own)
      // Worked out apart from the list, so the time is told even to somebody who has no place in
      // it.
      return { rank, ...(type === 'time' && { studyTime: amountOf('time', own) }) }
    })
}
