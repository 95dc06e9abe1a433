import { getFollowMyAnswerDatas } from '@/api/community/mine'
import { askSendDiscussDatasUrl, askSendMessage, type Said } from '@/api/community/posts'
import type { AskFeedItem } from '@/api/community/records'
import { errorCodeOf, Setback } from '@/commons/failure'
import { root } from '@/commons/root'
import { findArrived, sendOnce, type Attempt } from '@/commons/sendOnce'
import { showToast } from '@/commons/toast'
import { isOwnText } from '@/components/comment/isOwnText'
import { useAskStore, type Answered } from '@/store/community/ask'
import { askStrings } from './i18n'
import { refuseSensitiveWords } from './refuseWords'

/** `replyTo`: the reply that is answered, where it isn't the discussion itself. */
type Address = Answered & { replyTo?: string }
type Words = { content: string; contentText: string; img?: string }

/**
 * Says something about a post, or answers what others have said. Rejects where the platform doesn't take it: the text is
 * still the learner's to keep. An answer that gets lost on its way back doesn't publish it twice.
 */
export async function publishRemark(address: Address, words: Words): Promise<void> {
  const ask = useAskStore()
  const { replyTo, ...about } = address
  const { questionId } = about
  try {
    const { id, auditStatus } = await sendOnce(publication(address, words))
    const { askDetailsReplySuccessful1: waits, askDetailsReplySuccessful2: stands } = askStrings
    showToast(auditStatus === 0 ? waits : stands)
    const { id: memberId, fullName = '', headPortraitPath } = root.global.currentUser ?? {}
    ask.hasAnswered(about, {
      ...words,
      ...about,
      ...{ id, auditStatus },
      createMember: { id: memberId, fullName, headPortraitPath },
      toMember: replyTo ? ask.records.discuss[replyTo]?.createMember : undefined,
      createTime: Date.now(),
      isCreator: true,
    })
  } catch (failure) {
    // Somebody may have closed the post meanwhile.
    if (!errorCodeOf(failure) || !questionId) throw failure
    const { status } = await ask.readQuestion(questionId)
    throw status === 1 ? new Setback(askStrings.askContentClosed) : failure
  }
}

/** Words that are still a draft, for the answer to them got lost, may stand on the platform. */
export async function hasArrived(address: Address, words: Words): Promise<boolean> {
  return !!(await findArrived(publication(address, words)).catch(() => undefined))
}

/** Replies are plain words. */
const textOf = ({ discussId }: Address, { content, contentText }: Words): string =>
  discussId ? contentText : content

function publication(address: Address, words: Words): Attempt<Said, Said & { id: string }> {
  const { questionId = '', discussId, replyTo } = address
  const text = textOf(address, words)
  // Some platforms number their records, and addresses hold text.
  const isHere = ({ type, question, discuss }: AskFeedItem): boolean =>
    discussId
      ? String(discuss?.discussId) === String(discussId)
      : type !== 2 && String(question.id) === String(questionId)
  return {
    place: `ask ${replyTo ?? discussId ?? questionId} ${text}`,
    allow: () => refuseSensitiveWords(text),
    send: () =>
      discussId
        ? askSendDiscussDatasUrl({ discussId: replyTo ?? discussId, contentText: text })
        : askSendMessage({ questionId, ...words }),
    /** The learner's own list has what waits for its review, too, and the newest first. */
    async findAlike() {
      const { items } = await useAskStore().readEntries(() =>
        getFollowMyAnswerDatas({ page: 1, pageSize: 10 }),
      )
      return items
        .filter(isHere)
        .map(({ id, createMember, discuss }) => ({
          id,
          memberId: createMember?.id ?? '',
          content: (discussId ? discuss?.contentText : discuss?.content) ?? '',
          auditStatus: discuss?.auditStatus,
        }))
        .filter(isOwnText(text))
    },
  }
}
