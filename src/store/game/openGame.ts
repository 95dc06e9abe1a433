import { gameEnter, gameSectionList, type GameType, type WantedPlay } from '@/api/game'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { masked } from '@/commons/loadingMask'
import { openScreen, prepareScreen, stillHere, type ScreenName, type Way } from '@/commons/navigation'
import { readAhead } from '@/commons/readAhead'
import { tellFailure } from './gameFailure'

const sections = readAhead(gameSectionList)
const plays = readAhead(gameEnter)

/** For the screens themselves, which links open, too. */
export const enterSections = sections.take
export const enterPlay = plays.take

export async function openSections(gameId: string): Promise<void> {
  const isReady = await prepare('gameSectionList', () => sections.ahead(gameId))
  if (isReady) await openScreen('gameSectionList', { gameId })
}

/** Begins a play: once more for each call, unless the same one is still on its way. */
export async function openPlay(wanted: WantedPlay & { type: GameType }, way?: Way): Promise<void> {
  const { gameId, order, type } = wanted
  const isReady = await prepare('gameQuestion', () => plays.ahead({ gameId, order }))
  if (isReady) await openScreen('gameQuestion', { gameId, order: String(order), type: String(type) }, way)
}

const preparations = new LatestAnswer()

/**
 * Reads what a screen needs before it opens: whoever can't have it stays where they are and reads why. True once it is
 * there and the learner still waits for it.
 */
async function prepare(screen: ScreenName, read: () => Promise<void>): Promise<boolean> {
  prepareScreen(screen)
  const isHere = stillHere()
  const isLatest = preparations.ask()
  const isWanted = (): boolean => isHere() && isLatest()
  try {
    await masked(read)
    return isWanted()
  } catch (failure) {
    if (isWanted()) await tellFailure(failure)
    return false
  }
}
