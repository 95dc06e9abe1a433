import type { AskFeedItem, Mark } from '@/api/community/records'
import { showFailure } from '@/commons/failure'
import { showMessageBox } from '@/commons/messageBox'
import { ownId } from '@/commons/root'
import { showToast } from '@/commons/toast'
import { recordOf, useAskStore, type Followable } from '@/store/community/ask'
import { askStrings } from './i18n'
import { circleStrings } from './i18n/circle'

/** Likes and follows as every screen has them: they show at once, and the learner hears what became of them. */

export async function togglePraise(entry: AskFeedItem): Promise<void> {
  const { askPraiseSuccee, askCancelPraiseSuccess, askPraiseError, askCancelPraiseError } = askStrings
  try {
    const done = await useAskStore().togglePraise(entry)
    if (done) say(done === 'added' ? askPraiseSuccee : askCancelPraiseSuccess)
  } catch (failure) {
    const isLiked = !!recordOf(entry).praise?.id
    showFailure(failure, isLiked ? askCancelPraiseError : askPraiseError)
  }
}

/** Tells what has been done, if anything. */
export async function toggleFollow(what: Followable): Promise<'added' | 'removed' | undefined> {
  const { askFollowSuccess, askCancelfollowSuccess, askFollowError, askCancelfollowError } = askStrings
  const ask = useAskStore()
  try {
    const done = await ask.toggleFollow(what)
    if (done) say(done === 'added' ? askFollowSuccess : askCancelfollowSuccess)
    return done
  } catch (failure) {
    const isFollowed = !!ask.records[what.shelf][what.id]?.attention?.id
    const words = isFollowed ? askCancelfollowError : askFollowError
    showFailure(failure, what.shelf === 'topic' ? circleStrings.followFailed : words)
    return undefined
  }
}

/** In a list of what the learner follows: who gives one up is asked, and it goes. One given up elsewhere comes back. */
export async function toggleOwnFollow(
  what: Followable,
  list: { remove: (id: string) => void },
): Promise<void> {
  const givesUp = !!useAskStore().records[what.shelf][what.id]?.attention?.id
  const { askTipsTitle: title, askTipsFollowText: message, askResult: confirmText } = askStrings
  if (givesUp && !(await showMessageBox({ title, message, confirmText, cancel: true }))) return
  const done = await toggleFollow(what)
  if (givesUp && done === 'removed') list.remove(what.id)
}

/** Somebody else has entered it for the learner. */
export function isOthersFollow({ attention }: { attention?: Mark | null }): boolean {
  const by = attention?.createMemberId
  return !!by && by !== ownId()
}

function say(message: string): void {
  showToast(message, { duration: 1000 })
}
