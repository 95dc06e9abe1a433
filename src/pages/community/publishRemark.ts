import {
  askSendDiscussDatasUrl,
  askSendMessage,
  getDiscussDatasUrl,
  getQuestionReplyUrl,
} from '@/api/community/posts'
import type { AskDiscussRecord } from '@/api/community/records'
import type { Remark } from '@/api/comment'
import { errorCodeOf, Setback } from '@/commons/failure'
import { root } from '@/commons/root'
import type { Page } from '@/commons/usePagedList'
import { postOnce } from '@/components/comment/postOnce'
import { say } from '@/components/comment/tell'
import { useAskStore, type Answered } from '@/store/community/ask'
import { askStrings } from './i18n'
import { refuseSensitiveWords } from './refuseWords'
import { remarkOf } from './remarks'

/** `replyTo`: the reply that is answered, where it isn't the discussion itself. */
type Address = Answered & { replyTo?: string }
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

  const fetchNow = (): Promise<Page<AskDiscussRecord>> =>
    discussId
      ? getDiscussDatasUrl({ discussId, start: 0, pageSize: 1000 })
      : getQuestionReplyUrl({ questionId, page: 1, pageSize: 50 })
  const send = (): Promise<AskDiscussRecord> =>
    discussId
      ? askSendDiscussDatasUrl({ discussId: replyTo ?? discussId, contentText: text })
      : askSendMessage({ questionId, ...words })

  const remarksOf = (records: AskDiscussRecord[]): Remark[] => records.map((said) => remarkOf(said))
  try {
    const { id = '', auditStatus } = await postOnce({
      place: `ask ${replyTo ?? discussId ?? questionId}`,
      text,
      before: remarksOf(Object.values(ask.records.discuss)),
      fetchNow: async () => remarksOf((await ask.readPage('discuss', fetchNow)).items),
      post: async () => {
        const said = await ask.read('discuss', async () => ({ ...bySelf(), ...(await send()) }))
        return { ...remarkOf(said), auditStatus: said.auditStatus }
      },
    })
    const isWaiting = auditStatus === 0
    say(isWaiting ? askStrings.askDetailsReplySuccessful1 : askStrings.askDetailsReplySuccessful2)
    if (!isWaiting) ask.hasAnswered(about, ask.records.discuss[id]!)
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
