import {
  gameEnter,
  gameSectionList,
  type GameSection,
  type GameType,
  type Play,
  type WantedPlay,
} from '@/api/game'
import { errorCodeOf, failureText, hasSessionEnded, isOffline } from '@/commons/failure'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { openScreen, prepareScreen, stillHere, type ScreenName, type Way } from '@/commons/navigation'
import { readAhead } from '@/commons/readAhead'
import { showToast } from '@/commons/toast'
import { gameTexts } from './gameTexts'

/** What a screen needs before it opens: whoever can't have it stays where they are and reads why. */
type Entrance<Wanted, Answer> = {
  /** True once the answer is there and the learner still waits for it. */
  pass: (wanted: Wanted) => Promise<boolean>
  /** For the screen itself, which links open, too. */
  enter: (wanted: Wanted) => Promise<Answer>
}

let isPassing = false

function entranceTo<Wanted, Answer>(
  screen: ScreenName,
  ask: (wanted: Wanted) => Promise<Answer>,
): Entrance<Wanted, Answer> {
  const { ahead, take } = readAhead(ask)
  return {
    async pass(wanted) {
      // Each further tap would begin a play of its own.
      if (isPassing) return false
      isPassing = true
      prepareScreen(screen)
      const isHere = stillHere()
      try {
        await masked(() => ahead(wanted))
        return isHere()
      } catch (failure) {
        if (isHere()) await tellFailure(failure)
        return false
      } finally {
        isPassing = false
      }
    },
    enter: take,
  }
}

const sections = entranceTo('gameSectionList', gameSectionList)
const plays = entranceTo('gameQuestion', gameEnter)

export async function openSections(gameId: string): Promise<void> {
  if (await sections.pass(gameId)) await openScreen('gameSectionList', { gameId })
}

/** Begins a play: once more for each call. */
export async function openPlay(wanted: WantedPlay & { type: GameType }, way?: Way): Promise<void> {
  const { gameId, order, type } = wanted
  if (!(await plays.pass({ gameId, order }))) return
  await openScreen('gameQuestion', { gameId, order: String(order), type: String(type) }, way)
}

export const enterSections = (gameId: string): Promise<GameSection[]> => sections.enter(gameId)
export const enterPlay = (wanted: WantedPlay): Promise<Play> => plays.enter(wanted)

/** A refusal has to be read. `asks`: whether to leave; true for who wants to. */
export async function tellFailure(failure: unknown, asks = false): Promise<boolean> {
  if (hasSessionEnded(failure)) return false
  if (!errorCodeOf(failure)) {
    console.error(failure)
    showToast(isOffline(failure) ? gameTexts.offline : failureText(failure))
    return false
  }
  return showMessageBox({
    title: '',
    message: failureText(failure),
    confirmText: gameTexts.cDialogOk,
    cancelText: gameTexts.cDialogCancel,
    cancel: asks,
    mustRead: true,
  })
}
