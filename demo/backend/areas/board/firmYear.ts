/*
 * Tells who signed in and who studied what during the last year. Most of it is rolled with seeded
 * dice for the colleagues, day by day; firmYear then adds what the study log holds about real
 * sessions. Both sources yield the same Visit and Study shapes, so that whoever counts them
 * needn't know where they come from. The lists aren't sorted by time.
 */
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { day, dayStart, hour, minute } from '../../time.ts'
import { createCourses, type DemoCourse } from '../course/courses.ts'
import { createStudyRecords } from '../course/studyRecords.ts'
import { isDone } from '../record/deeds.ts'
import { cities, cityOf, type City } from './cities.ts'

/**
 * The order matters: the skewed choice below favours the front, so "account" is the most frequent.
 */
const ways = ['account', 'mobile', 'email', 'qrcode', 'face', 'other'] as const
const terminals = ['pc', 'android', 'ios', 'h5'] as const

/** Somebody signs in. */
export type Visit = {
  member: DemoMember
  at: number
  terminal: (typeof terminals)[number]
  way: (typeof ways)[number]
  city: City
}
export type Study = {
  member: DemoMember
  course: DemoCourse
  at: number
  seconds: number
  isFinished: boolean
}

/** Always the same numbers from 0 to 1, so that the story doesn't change from start to start. */
function dice(): () => number {
  let seed = 20_260
  return () => {
    // The product stays below 2 ** 53, so it is exact. The seed never becomes 0, and the result
    // stays below 1, which keeps the index in oneOf within its list.
    seed = (seed * 48_271) % 2_147_483_647
    return seed / 2_147_483_647
  }
}

/** When people come: most before work, at noon and in the evening. */
const busyHours = [7, 8, 8, 8, 9, 9, 10, 11, 12, 12, 12, 13, 14, 15, 17, 18, 19, 20, 20, 20, 21, 21, 22, 23]

/**
 * A year of the colleagues whom nobody signs in as. They come the more often the more diligent they are, seldom at
 * weekends, and mostly for the same few courses.
 */
function createFormerYear({ company, of }: Demo): { visits: Visit[]; studies: Study[] } {
  const roll = dice()
  // A skew above 1 favours the first things. A roll of 0.5 among six picks index 3, but with a
  // skew of 2 it picks floor(0.25 * 6) = 1.
  const oneOf = <T>(things: readonly T[], skew = 1): T => things[Math.floor(roll() ** skew * things.length)]!
  const { courses } = of(createCourses)
  const visits: Visit[] = []
  const studies: Study[] = []
  const today = dayStart(Date.now())

  for (const member of company.members.filter(({ id }) => id.startsWith('colleague-'))) {
    // From 0.1 to 0.7: the chance of coming on a working day. At 0.5 somebody comes on half of
    // those days and on a fifth of the weekend days.
    const diligence = 0.1 + 0.6 * roll()
    const terminal = oneOf(terminals)
    const home = cityOf(company, member)
    for (let daysAgo = 364; daysAgo >= 0; daysAgo -= 1) {
      const weekday = new Date(today - daysAgo * day).getUTCDay()
      // In UTC these are Friday and Saturday. They mean the weekend only where a local day begins
      // on the UTC day before, as it does in China.
      const isWeekend = weekday === 5 || weekday === 6
      if (roll() > diligence * (isWeekend ? 0.4 : 1)) continue
      for (let times = oneOf([1, 1, 1, 2, 3]); times > 0; times -= 1) {
        const at = today - daysAgo * day + oneOf(busyHours) * hour + roll() * hour
        // Today's later hours haven't happened yet.
        if (at > Date.now()) continue
        visits.push({
          member,
          at,
          terminal: roll() < 0.7 ? terminal : oneOf(terminals),
          way: oneOf(ways, 2),
          city: roll() < 0.8 ? home : oneOf(cities),
        })
        // Three visits in five lead to a study, which begins a minute after signing in and lasts 2
        // to 42 minutes.
        if (roll() < 0.6)
          studies.push({
            member,
            course: oneOf(courses, 1.6),
            at: at + minute,
            seconds: Math.round(120 + roll() ** 2 * 2400),
            isFinished: roll() < 0.45 + diligence / 2,
          })
      }
    }
  }
  return { visits, studies }
}

/** All that has happened until now: what members have just studied counts, too. */
export function firmYear(demo: Demo): { visits: Visit[]; studies: Study[] } {
  const { company, of } = demo
  const former = of(createFormerYear)
  const records = of(createStudyRecords)
  const { courses, archive } = of(createCourses)
  // Archived courses are included, as log entries may belong to them.
  const courseOf = new Map([...courses, ...archive].map((course) => [course.id, course]))
  const memberOf = new Map(company.members.map((member) => [member.id, member]))

  // Copies, so that the entries added below don't end up in the lists of the former year.
  const visits = [...former.visits]
  const studies = [...former.studies]
  for (const { memberId, sectionId, startedAt: at, seconds, isAtComputer } of records.logs) {
    const member = memberOf.get(memberId)
    const section = records.findSection(sectionId)
    const course = courseOf.get(section?.courseId ?? '')
    // Entries whose member, section or course can't be found are left out of both lists.
    if (!member || !section || !course) continue
    // Judged by the present progress, so earlier sessions count as finished too once the section
    // is done.
    const isFinished = isDone(records.progressOf(member, section.resourceId))
    studies.push({ member, course, at, seconds, isFinished })
    const city = cityOf(company, member)
    // Each log entry stands for one sign-in as well.
    visits.push({ member, at, terminal: isAtComputer ? 'pc' : 'android', way: 'account', city })
  }
  return { visits, studies }
}
