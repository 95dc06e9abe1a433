import type { Game, GameSection } from '@/api/game'
import { drawingPath } from './drawings.ts'
import { topics, type Draft } from './questions.ts'

export type DemoSection = Omit<GameSection, 'isPassed'> & {
  drafts: Draft[]
  /** Seconds for each question. */
  answerTime: number
  /** Wrong answers until it is lost. */
  errorTimes: number
}

/** A practice game has one section, whose questions come in another order each time. */
export type DemoGame = Game & { sections: DemoSection[] }

const { fire, service, aid, office, floor } = topics
const all = [fire, service, aid, office, floor].flatMap((topic) => topic)
/** Neighbours come from different topics. */
const mixed = all.map((_, at) => all[(at * 17) % all.length]!)

export function createGames(): DemoGame[] {
  return [
    practice('fire', '消防快问快答', fire),
    practice('service', '门店服务小练兵', service),
    practice('aid', '急救知识，关键时刻用得上', aid),
    practice(
      'signs',
      '认一认安全标志',
      all.filter(({ content }) => content.includes('<img src')),
    ),
    practice('office', '信息安全小测验', office),
    practice('floor', '现场作业安全', floor),
    ...Array.from({ length: 20 }, (_, at) =>
      practice(`week-${20 - at}`, `每周十题 · 第${20 - at}周`, part(mixed, (20 - at) * 10, 10)),
    ),
    challenge('safety', '安全夜行', 12, [...fire, ...aid, ...floor]),
    challenge('gold', '金牌服务之路', 8, [...service, ...office]),
    challenge('long', '百关长夜：从第一盏灯走到天亮', 120, mixed),
    challenge('soon', '新店开业挑战（筹备中）', 0, service),
  ]
}

const coverOf = (id: string): string => drawingPath(`cover-${id}`)

function practice(id: string, name: string, drafts: Draft[]): DemoGame {
  return {
    id: `game-${id}`,
    name,
    type: 0,
    coverPath: coverOf(id),
    sections: [section(`game-${id}`, 0, drafts, 0)],
  }
}

const perSection = 5

function challenge(id: string, name: string, count: number, drafts: Draft[]): DemoGame {
  const sections = Array.from({ length: count }, (_, order) =>
    section(`game-${id}`, order, part(drafts, order * perSection, perSection), 5 + Math.floor(order / 3) * 5),
  )
  return { id: `game-${id}`, name, type: 1, coverPath: coverOf(id), sections }
}

function section(gameId: string, order: number, drafts: Draft[], integral: number): DemoSection {
  // Whoever has to listen or to watch needs longer.
  const answerTime = drafts.some(({ content }) => content.includes('video-img')) ? 45 : 20
  return { id: `${gameId}-${order}`, order, integral, drafts, answerTime, errorTimes: 3 }
}

/** So many from there on; after the last comes the first. */
const part = (drafts: Draft[], from: number, count: number): Draft[] =>
  Array.from({ length: count }, (_, at) => drafts[(from + at) % drafts.length]!)
