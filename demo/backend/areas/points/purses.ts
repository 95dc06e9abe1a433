import { randomUUID } from 'node:crypto'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { day, dayOf } from '../../time.ts'
import { createDeeds } from '../record/deeds.ts'
import { isNewcomer } from '../record/past.ts'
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

/** The points of each member. */
export function createPurses(demo: Demo): (member: DemoMember) => Purse {
  const { company, of } = demo
  const beginning = Date.now()
  /** Who was here before the demo began has earned something every week. */
  const oldHands = company.members.filter((member) => !isNewcomer(member)).map(({ id }) => id)

  return perMember((member) => {
    const entries: PointsEntry[] = []
    function enter(entry: Parameters<Purse['book']>[0], createTime = Date.now()): void {
      const availableScore = (entries[0]?.availableScore ?? 0) + entry.score
      if (availableScore < 0) refuse(3)
      entries.unshift({ ...entry, id: randomUUID(), createTime, availableScore })
    }
    /** Each thing earns once, however often it is done again, and nothing where its day had enough of the kind. */
    const settledIds = new Set<string>()
    const timesOn = new Map<string, number>()
    /** What was finished since the last look has earned something. */
    function settled(): PointsEntry[] {
      const finished = earned
        .flatMap(({ kind, ...rule }) =>
          of(createDeeds)
            .listOf(member, kind)
            .map(({ finishedAt = 0, thing }) => ({ ...rule, finishedAt, id: thing.id, name: nameOf(thing) })),
        )
        .filter(({ finishedAt, id }) => finishedAt > beginning && !settledIds.has(id))
        .sort((one, other) => one.finishedAt - other.finishedAt)
      for (const { finishedAt, id, name, ruleKey, typeStr, says } of finished) {
        settledIds.add(id)
        const { score, timesADay } = promiseOf(ruleKey)
        const onThatDay = `${ruleKey} ${dayOf(finishedAt)}`
        const times = (timesOn.get(onThatDay) ?? 0) + 1
        timesOn.set(onThatDay, times)
        if (!timesADay || times <= timesADay)
          enter({ typeStr, ruleName: says(name), score, businessId: id }, finishedAt)
      }
      return entries
    }

    const place = oldHands.indexOf(member.id)
    // Some have been here for longer than others.
    const weeks = place < 0 ? 0 : 20 - ((place * 5) % 14)
    const gains = Array.from({ length: weeks }, (_, at) => {
      const week = at + 1
      const [typeStr, ruleName, most] = habits[(week + place) % habits.length]!
      const score = most - ((place * 13 + week * 7) % 50)
      return { typeStr, ruleName, score, at: Date.now() - week * 7 * day }
    })
    const spent = pastOrdersOf(demo, member).map(({ at, cost, item: { mallGoods } }) => {
      const { id: businessId, name } = mallGoods
      return { typeStr: '商城' as const, ruleName: `兑换${name}`, score: -cost, businessId, at }
    })
    const past = [...gains, ...spent].sort((one, other) => one.at - other.at)
    for (const { at, ...entry } of past) enter(entry, at)
    if (place < 0) {
      const score = isNewcomer(member) ? firstDay : welcome
      enter({ typeStr: '其他', ruleName: '入职欢迎积分', score }, beginning)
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
        enter(entry)
      },
    }
  })
}

const habits: [PointsEntry['typeStr'], ruleName: string, most: number][] = [
  ['学习', '完成课程', 220],
  ['学习', '每周学习满一小时', 160],
  ['考试', '考试合格', 180],
  ['社区', '回答被采纳', 60],
]
