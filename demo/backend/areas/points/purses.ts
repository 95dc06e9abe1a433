import { randomUUID } from 'node:crypto'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { day, dayOf } from '../../time.ts'
import { createDeeds } from '../record/deeds.ts'
import { isNewcomer, isOldHand } from '../record/past.ts'
import { pastOrdersOf } from './mall/orders.ts'
import { promiseOf } from './rules.ts'

/** A line of the points book: what somebody got or spent points for, how many, and when. */
export type PointsEntry = {
  id: string
  createTime: number
  ruleName: string
  /** Where it comes from. */
  typeStr: '学习' | '考试' | '社区' | '知识' | '商城' | '抽奖' | '兑换' | '其他'
  /** What was spent is negative. */
  score: number
  /** What the member has after it. */
  availableScore: number
  /** What was paid for, or earned with. */
  businessId?: string
}

export type Purse = {
  readonly totalScore: number
  /** The newest first. */
  readonly entries: readonly PointsEntry[]
  /** Every change of somebody's points goes through here. Refuses whoever would spend more than they have. */
  book: (entry: Omit<PointsEntry, 'id' | 'createTime' | 'availableScore'>) => void
}

/** Enough for a cup from the mall, and too little for a first-aid kit. */
const welcome = 900
const firstDay = 60

/** What earns points as soon as it is finished, and by which rule. */
const earned = [
  { kind: 'course', ruleKey: 'course_finish', typeStr: '学习', says: (name: string) => `学完《${name}》` },
  { kind: 'exam', ruleKey: 'exam_pass', typeStr: '考试', says: (name: string) => `通过考试《${name}》` },
  { kind: 'live', ruleKey: 'live_watch', typeStr: '学习', says: (name: string) => `看完直播《${name}》` },
] as const

const nameOf = ({ name = '', subject = name }: { name?: string; subject?: string }): string => subject

type Dated = Parameters<Purse['book']>[0] & { at: number }

/** The points of each member. */
export function createPurses(demo: Demo): (member: DemoMember) => Purse {
  const { company, of } = demo
  const beginning = Date.now()
  const former = company.members.filter((member) => !isNewcomer(member)).map(({ id }) => id)

  return perMember((member) => {
    const entries: PointsEntry[] = []
    function enter({ at, ...entry }: Dated): void {
      const availableScore = (entries[0]?.availableScore ?? 0) + entry.score
      if (availableScore < 0) refuse(3)
      entries.unshift({ ...entry, id: randomUUID(), createTime: at, availableScore })
    }
    /** Each thing earns once, however often it is done again, and nothing where its day had enough of the kind. */
    const settledIds = new Set<string>()
    const timesOn = new Map<string, number>()
    /** What was finished after that moment and has earned nothing yet, the first one first. */
    function earnedSince(since: number): Dated[] {
      return earned
        .flatMap(({ kind, ...rule }) =>
          of(createDeeds)
            .listOf(member, kind)
            .map(({ finishedAt: at = 0, thing }) => ({ ...rule, at, id: thing.id, name: nameOf(thing) })),
        )
        .filter(({ at, id }) => at > since && !settledIds.has(id))
        .sort((one, other) => one.at - other.at)
        .flatMap(({ at, id, name, ruleKey, typeStr, says }) => {
          settledIds.add(id)
          const { score, timesADay } = promiseOf(ruleKey)
          const onThatDay = `${ruleKey} ${dayOf(at)}`
          const times = (timesOn.get(onThatDay) ?? 0) + 1
          timesOn.set(onThatDay, times)
          return timesADay && times > timesADay
            ? []
            : { typeStr, ruleName: says(name), score, businessId: id, at }
        })
    }
    function settled(): PointsEntry[] {
      earnedSince(beginning).forEach(enter)
      return entries
    }

    const spent = pastOrdersOf(demo, member).map(({ at, cost, item: { mallGoods } }): Dated => {
      const { id: businessId, name } = mallGoods
      return { typeStr: '商城', ruleName: `兑换${name}`, score: -cost, businessId, at }
    })
    const place = former.indexOf(member.id)
    const gains = isOldHand(member) ? earnedSince(0) : place < 0 ? [] : habitsOf(place, beginning)
    ;[...gains, ...spent].sort((one, other) => one.at - other.at).forEach(enter)
    if (place < 0) {
      const score = isNewcomer(member) ? firstDay : welcome
      enter({ typeStr: '其他', ruleName: '入职欢迎积分', score, at: beginning })
    }
    return {
      get entries() {
        return settled()
      },
      get totalScore() {
        return settled()[0]?.availableScore ?? 0
      },
      book: (entry) => {
        settled()
        enter({ ...entry, at: Date.now() })
      },
    }
  })
}

const habits = [
  ['学习', '学完一门课程', 'course_finish'],
  ['考试', '考试合格', 'exam_pass'],
  ['学习', '看完一场直播', 'live_watch'],
  ['社区', '回答被采纳', 'bar_accept'],
] as const

/** What colleagues whom nobody signs in as have earned, a rule a week. Some have been here for longer than others. */
function habitsOf(place: number, until: number): Dated[] {
  const weeks = 160 - ((place * 37) % 140)
  return Array.from({ length: weeks }, (_, week) => {
    const [typeStr, ruleName, ruleKey] = habits[(week + place) % habits.length]!
    return { typeStr, ruleName, score: promiseOf(ruleKey).score, at: until - (week + 1) * 7 * day }
  })
}
