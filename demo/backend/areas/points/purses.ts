import { randomUUID } from 'node:crypto'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { day } from '../../time.ts'
import { pastOrdersOf } from './mall/orders.ts'
import { createDeeds } from '../record/deeds.ts'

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

const perCourse = 30

/** The points of each member. */
export function createPurses(demo: Demo): (member: DemoMember) => Purse {
  const { company, of } = demo
  const beginning = Date.now()
  /** Who was here before the demo began has earned something every week. */
  const oldHands = company.members.filter(({ name }) => name !== 'newcomer').map(({ id }) => id)

  return perMember((member) => {
    const entries: PointsEntry[] = []
    function enter(entry: Parameters<Purse['book']>[0], createTime = Date.now()): void {
      const availableScore = (entries[0]?.availableScore ?? 0) + entry.score
      if (availableScore < 0) refuse(3)
      entries.unshift({ ...entry, id: randomUUID(), createTime, availableScore })
    }
    /** What was finished since the last look has earned something. */
    function settled(): PointsEntry[] {
      const finished = of(createDeeds)
        .listOf(member, 'course')
        .filter(({ finishedAt = 0, thing }) => {
          const isBooked = entries.some(
            ({ businessId, typeStr }) => businessId === thing.id && typeStr === '学习',
          )
          return finishedAt > beginning && !isBooked
        })
      for (const { finishedAt, thing } of finished.reverse())
        enter(
          { typeStr: '学习', ruleName: `学完《${thing.name}》`, score: perCourse, businessId: thing.id },
          finishedAt,
        )
      return entries
    }

    const place = oldHands.indexOf(member.id)
    // Some have been here for longer than others.
    const weeks = place < 0 ? 0 : 20 - ((place * 5) % 14)
    const earned = Array.from({ length: weeks }, (_, at) => {
      const week = at + 1
      const [typeStr, ruleName, most] = habits[(week + place) % habits.length]!
      const score = most - ((place * 13 + week * 7) % 50)
      return { typeStr, ruleName, score, at: Date.now() - week * 7 * day }
    })
    const spent = pastOrdersOf(demo, member).map(({ at, cost, item: { mallGoods } }) => {
      const { id: businessId, name } = mallGoods
      return { typeStr: '商城' as const, ruleName: `兑换${name}`, score: -cost, businessId, at }
    })
    const past = [...earned, ...spent].sort((one, other) => one.at - other.at)
    for (const { at, ...entry } of past) enter(entry, at)
    if (place < 0) {
      const score = member.name.startsWith('newcomer') ? firstDay : welcome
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
