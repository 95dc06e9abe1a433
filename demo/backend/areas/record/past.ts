import type { DemoMember } from '../../company.ts'
import { day, dayStart, hour } from '../../time.ts'

/** Something done before the demo began: a course, an exam ... by its id, or a section of a course that goes on. */
export type PastDeed = { id: string; at: number; minutes?: number; isAtComputer?: boolean }

const oldHands = ['learner', 'teacher', 'manager', 'lecturer', 'headteacher', 'approver']

/** Who has been here for long. The newcomer and every fresh colleague begin with nothing. */
export const isOldHand = ({ id }: Pick<DemoMember, 'id'>): boolean =>
  oldHands.some((name) => id === `member-${name}`)

/** `learner` and their colleagues, who share one story; those who come by phone are called by their number. */
export const isLearner = ({ name }: Pick<DemoMember, 'name'>): boolean => /^(learner|\d)/.test(name)

/** Whose first day it is: nobody else has done less, or been here for less time. */
export const isNewcomer = ({ name }: Pick<DemoMember, 'name'>): boolean => /^newcomer\b/.test(name)

/** Days ago, what, and how many minutes it took. */
const weeksOfLearner: [daysAgo: number, id: string, minutes?: number][] = [
  [44, 'short-11', 14],
  [41, 'short-14', 11],
  [40, 'live-annual'],
  [37, 'subject-short-1'],
  [30, 'live-hotline'],
  [27, 'short-12', 18],
  [23, 'short-16', 9],
  [18, 'exam-quiz-20'],
  [16, 'task-one-thing'],
  [12, 'live-safety'],
  [9, 'exam-quiz-11'],
  [8, 'short-5', 12],
  [6, 'daily-lessons-1-1', 1],
  [5, 'daily-lessons-1-2', 1],
  [4, 'first-week-1-1', 6],
  [2, 'survey-canteen'],
  [1, 'daily-lessons-1-3', 1],
  [1, 'outside-fair'],
]

/** All of last year, whatever the day. */
const weeks = 105
/** Weeks ago, without a lesson: on no day of the year have this one and the last equally many. */
const holidays = [30, 31, 32]
/** Before work, at noon, in the evening, and now and then in between. */
const hours = [8.2, 12.6, 20.3, 10.1, 21.4, 7.5, 19.2, 15.3, 12.1, 20.6]

/** The last weeks of `learner`, and the lesson a week that old hands have taken for two years. */
export function pastOf(member: DemoMember): PastDeed[] {
  if (!isOldHand(member)) return []
  const today = dayStart(Date.now())
  const atOf = (daysAgo: number): number => today - daysAgo * day + hours[daysAgo % hours.length]! * hour
  // Some take longer than others: `learner` has studied more than most.
  const pace = (oldHands.findIndex((name) => member.id === `member-${name}`) * 5 + 4) % 6
  const lessons = Array.from({ length: weeks }, (_, week): PastDeed => ({
    id: `weekly-${week + 1}`,
    at: atOf(week * 7 + 4),
    minutes: 15 + pace + ((week * 7) % 26),
    isAtComputer: week % 3 === 0,
  })).filter((_, week) => !holidays.includes(week))
  const own = weeksOfLearner.map(([daysAgo, id, minutes]): PastDeed => ({ id, at: atOf(daysAgo), minutes }))
  return member.id === 'member-learner' ? [...own, ...lessons] : lessons
}
