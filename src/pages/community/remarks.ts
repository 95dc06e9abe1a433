import { computed, nextTick, onActivated, watch } from 'vue'
import type { Comment, Remark, Reply } from '@/api/comment'
import { getDiscussDatasUrl, getQuestionReplyUrl } from '@/api/community/posts'
import type { AskDiscussRecord } from '@/api/community/records'
import { usePagedList, type Page, type PagedList } from '@/commons/lists/usePagedList'
import { labelled } from '@/commons/texts'
import { useAskStore } from '@/store/community/ask'
import { askStrings } from './i18n'
import { dropDeleted } from './useFeed'
import { wordsInHtml } from './wordsInHtml'

/** What people say about a post, and what they reply to that. */

/** As the whole app shows what people say. */
export function remarkOf(said: AskDiscussRecord): Remark & Partial<Comment & Reply> {
  const { createMember, toMember, praise, topStatus, discussId } = said
  // Only a reply to a reply says whom it answers.
  const answered = discussId ? toMember : undefined
  return {
    id: said.id,
    memberId: createMember?.id ?? '',
    memberName: createMember?.fullName ?? '',
    avatarId: createMember?.headPortraitPath ?? '',
    // Replies are plain words.
    content: discussId ? wordsInHtml(said.contentText ?? '') : said.content || said.contentText || '',
    createTime: said.createTime ?? 0,
    praiseCount: said.praiseNum ?? 0,
    praiseId: praise?.id ?? '',
    topStatus: Number(topStatus ?? 0),
    essenceStatus: said.essenceStatus,
    toMemberId: answered?.id,
    toMemberName: answered?.fullName,
  }
}

/** What stands in the way of a text that only its author sees; empty where everybody does. */
export function reviewOf({ auditStatus = 1, audit }: AskDiscussRecord): string {
  if (auditStatus === 1) return ''
  if (auditStatus === 0) return askStrings.askToBeAudited
  return audit?.auditNote ? labelled(askStrings.askRefused, audit.auditNote) : askStrings.askRefused
}

/** Most posts are whole with it. */
const firstPageSize = 50

/** The discussions of a post. */
export function useDiscussions(questionId: () => string): PagedList<AskDiscussRecord> {
  return useRemarks(
    questionId,
    (page, pageSize) =>
      getQuestionReplyUrl({
        questionId: questionId(),
        page,
        pageSize: page === 1 ? Math.max(firstPageSize, pageSize) : pageSize,
      }),
    { isNewestFirst: true },
  )
}

/** The replies to a discussion. */
export function useReplies(discussId: () => string): PagedList<AskDiscussRecord> {
  return useRemarks(discussId, (page, pageSize) =>
    getDiscussDatasUrl({ discussId: discussId(), start: (page - 1) * pageSize, pageSize }),
  )
}

/** The records are those that all screens share: what the learner deletes or adds anywhere is gone or there at once. */
function useRemarks(
  parentId: () => string,
  fetchPage: (page: number, pageSize: number) => Promise<Page<AskDiscussRecord>>,
  { isNewestFirst = false } = {},
): PagedList<AskDiscussRecord> {
  const ask = useAskStore()
  const list = usePagedList((page, pageSize) => ask.readPage('discuss', () => fetchPage(page, pageSize)))
  watch(parentId, () => list.restart())
  dropDeleted(list)
  /** What the learner has just said: the list scrolls to it. */
  let ownId = ''
  async function showOwn(): Promise<void> {
    await nextTick()
    const own = ownId && document.querySelector(`[data-id="${CSS.escape(ownId)}"]`)
    if (!own) return
    ownId = ''
    own.scrollIntoView({ block: 'center' })
  }
  const answer = computed(() => ask.answers[parentId()])
  watch(answer, (answer) => (ownId = answer?.id ?? ''))
  // It stands there at once, and stays where the platform has it on one of the next pages.
  watch([answer, list.rows], ([answer, rows]) => {
    const isMissing = answer?.id && !ask.deleted[answer.id] && !rows.some(({ id }) => id === answer.id)
    if (!isMissing || list.status.value === 'loading') return
    const firstUsual = isNewestFirst ? rows.findIndex(({ topStatus }) => !Number(topStatus)) : -1
    const at = firstUsual < 0 ? rows.length : firstUsual
    list.rows.value = [...rows.slice(0, at), answer as AskDiscussRecord, ...rows.slice(at)]
    void showOwn()
  })
  // Others may have answered meanwhile, and some answers of the platform don't tell which one is the learner's. Only once
  // that stands, or an empty list would wait for it.
  watch(answer, (answer) => answer && list.refresh(), { flush: 'post' })
  onActivated(showOwn)
  return list
}
