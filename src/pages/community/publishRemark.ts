import { getFollowMyAnswerDatas } from '@/api/community/mine'
import { askSendDiscussDatasUrl, askSendMessage } from '@/api/community/posts'
import type { AskDiscussRecord, AskFeedItem, AuditStatus } from '@/api/community/records'
import { errorCodeOf, Setback } from '@/commons/failure'
import { root } from '@/commons/root'
import { sendOnce } from '@/commons/sendOnce'
import { showToast } from '@/commons/toast'
import { isOwnText } from '@/components/comment/isOwnText'
import { useAskStore, type Answered } from '@/store/community/ask'
import { askStrings } from './i18n'
import { refuseSensitiveWords } from './refuseWords'

/** `replyTo`: the reply that is answered, where it isn't the discussion itself. */
type Address = Answered & { replyTo?: string }
type Said = { id: string; memberId: string; content: string; auditStatus?: AuditStatus }
type Words = { content: string; contentText: string; img?: string }

/**
 * Says something about a post, or answers what others have said. Rejects where the platform doesn't take it: the text is
 * still the learner's to keep. An answer that gets lost on its way back doesn't publish it twice.
 */
export async function publishRemark({ replyTo, ...about }: Address, words: Words): Promise<void> {
  const ask = useAskStore()
  const { questionId = '', discussId } = about
  const text = discussId ? words.contentText : words.content
  await refuseSensitiveWords(text)

  const send = (): Promise<AskDiscussRecord> =>
    discussId
      ? askSendDiscussDatasUrl({ discussId: replyTo ?? discussId, contentText: text })
      : askSendMessage({ questionId, ...words })

  const saidOf = ({ id, createMember, content, contentText, auditStatus }: AskDiscussRecord): Said => ({
    id,
    memberId: createMember?.id ?? '',
    content: (discussId ? contentText : content) ?? '',
    auditStatus,
  })
  /** The learner's own list has what waits for its review, too, and the newest first. */
  async function findAlike(): Promise<Said[]> {
    const { items } = await ask.readEntries(() => getFollowMyAnswerDatas({ page: 1, pageSize: 10 }))
    const isHere = ({ type, question, discuss }: AskFeedItem): boolean =>
      discussId ? discuss?.discussId === discussId : type !== 2 && question.id === questionId
    return items
      .filter(isHere)
      .map(({ discuss }) => saidOf(discuss!))
      .filter(isOwnText(text))
  }

  try {
    const { id, auditStatus } = await sendOnce({
      place: `ask ${replyTo ?? discussId ?? questionId} ${text}`,
      findAlike,
      send: async () => saidOf(await ask.read('discuss', async () => ({ ...bySelf(), ...(await send()) }))),
    })
    const { askDetailsReplySuccessful1: waits, askDetailsReplySuccessful2: stands } = askStrings
    showToast(auditStatus === 0 ? waits : stands)
    ask.hasAnswered(about, ask.records.discuss[id]!)
  } catch (failure) {
    // Somebody may have closed the post meanwhile.
    if (!errorCodeOf(failure) || !questionId) throw failure
    const { status } = await ask.readQuestion(questionId)
    throw status === 1 ? new Setback(askStrings.askContentClosed) : failure
  }
}

/** What the platform's answer may leave out. */
function bySelf(): Pick<AskDiscussRecord, 'createMember' | 'createTime'> {
  const { id = '', fullName = '', headPortraitPath } = root.global.currentUser ?? {}
  return { createMember: { id, fullName, headPortraitPath }, createTime: Date.now() }
}
