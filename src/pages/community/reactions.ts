import { showToast } from 'vant/es/toast'
import type { AskFeedItem } from '@/api/community/records'
import { showFailure } from '@/commons/failure'
import { useAskStore, type Followable } from '@/store/community/ask'
import { askStrings } from './i18n'

/** Likes and follows as every screen has them: they show at once, and the learner hears what became of them. */

export async function togglePraise(entry: AskFeedItem): Promise<void> {
  const { askPraiseSuccee, askCancelPraiseSuccess, askPraiseError, askCancelPraiseError } = askStrings
  const isLiked = !!(entry.discuss ?? entry.question).praise?.id
  try {
    const done = await useAskStore().togglePraise(entry)
    if (done) say(done === 'added' ? askPraiseSuccee : askCancelPraiseSuccess)
  } catch (failure) {
    showFailure(failure, isLiked ? askCancelPraiseError : askPraiseError)
  }
}

/** Tells what has been done, if anything. */
export async function toggleFollow(what: Followable): Promise<'added' | 'removed' | undefined> {
  const { askFollowSuccess, askCancelfollowSuccess, askFollowError, askCancelfollowError } = askStrings
  const ask = useAskStore()
  const isFollowed = !!ask.records[what.shelf][what.id]?.attention?.id
  try {
    const done = await ask.toggleFollow(what)
    if (done) say(done === 'added' ? askFollowSuccess : askCancelfollowSuccess)
    return done
  } catch (failure) {
    showFailure(failure, isFollowed ? askCancelfollowError : askFollowError)
    return undefined
  }
}

function say(message: string): void {
  showToast({ message, position: 'bottom', duration: 1000 })
}
