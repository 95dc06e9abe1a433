import { gameEnter, gameSectionList, type GameType, type WantedPlay } from '@/api/game'
import type { Way } from '@/commons/navigation/screens'
import { readAhead, readThenOpen } from '@/commons/readAhead'
import { tellFailure } from './gameFailure'

const sections = readAhead(gameSectionList)
const plays = readAhead(gameEnter)

/** For the screens themselves, which links open, too. */
export const enterSections = sections.take
export const enterPlay = plays.take

export async function openSections(gameId: string): Promise<void> {
  await readThenOpen(() => sections.ahead(gameId), 'gameSectionList', { gameId }).catch(tellFailure)
}

/** Begins a play: once more for each call, unless the same one is still on its way. */
export async function openPlay(wanted: WantedPlay & { type: GameType }, way?: Way): Promise<void> {
  const { gameId, order, type } = wanted
  const values = { gameId, order: String(order), type: String(type) }
  await readThenOpen(() => plays.ahead({ gameId, order }), 'gameQuestion', values, way).catch(tellFailure)
}
