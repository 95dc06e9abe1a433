import type { AskDiscussRecord, AskQuestionRecord, TopicLabel } from '@/api/community/records'
import { filterHTMLTag } from '@/commons/filters'
import { useKeptDraft, type KeptDraft } from '@/commons/drafts/useKeptDraft'
import type { SharedPost } from '@/components/share/shareTargets'
import { useAskStore } from '@/store/community/ask'
import { hasArrived } from './publishing'

/** What can be written or changed with the composer. A share that stands already is changed as `postedShare`. */
export type WritingKind = 'question' | 'article' | 'share' | 'postedShare' | 'discuss'

/** What the composer was opened for. */
export type WritingTask = {
  kind: WritingKind
  /** Of what is changed; something new has none. */
  id?: string
  /** What a new share is about. */
  shared?: SharedPost
}

/** What somebody writes and hasn't sent, as the phone keeps it. The screens that choose its topics change it, too. */
export type Writing = {
  title: string
  textareaArray: readonly [html: string, text: string]
  /** A film that the platform has; empty without one. */
  videoDataArray: readonly [] | readonly [id: string, path: string, coverPath: string, size: number]
  tabelItems: readonly TopicLabel[]
  /** Of a share: the chosen cover, as the platform stores it. */
  coverImg: string
  /** What it began with. Once the platform has something else there, the draft is outdated. */
  basis: string
}

const nothingWritten: Writing = {
  title: '',
  textareaArray: ['', ''],
  videoDataArray: [],
  tabelItems: [],
  coverImg: '',
  basis: '',
}

export function useWriting(draftId: string): KeptDraft<Writing> {
  return useKeptDraft(draftId, nothingWritten)
}

/** Each new post has one draft a kind, each share and each edit its own. */
export function draftIdOf({ kind, id, shared }: WritingTask): string {
  const object = shared && [shared.shareType, shared.shareObjectId]
  return [id ? 'edit' : 'new', kind, id, ...(object ?? []), 'cache'].filter(Boolean).join('-')
}

export type Begun = {
  draft: KeptDraft<Writing>
  /** What is changed, as the platform has it. */
  record?: AskQuestionRecord & AskDiscussRecord
}

/** Goes on where the learner left it, or begins with what stands on the platform. */
export async function beginWriting(task: WritingTask): Promise<Begun> {
  const { kind, id, shared } = task
  const ask = useAskStore()
  const draft = useWriting(draftIdOf(task))
  // First: what an earlier visit is still sending changes the record, too.
  await draft.isFound
  const record = id ? await (kind === 'discuss' ? ask.readDiscuss(id) : ask.readQuestion(id)) : undefined
  const start = startOf(record as Begun['record'], shared)
  if (await hasArrived(draft.fields.value, task)) {
    await draft.end()
    return beginWriting(task)
  }
  if (draft.fields.value.basis !== start.basis) draft.begin(start)
  return { draft, record: record as Begun['record'] }
}

function startOf(record: Begun['record'], shared: SharedPost | undefined): Writing {
  if (!record) {
    const { content = '' } = shared ?? {}
    return { ...nothingWritten, textareaArray: [content, filterHTMLTag(content)], basis: content }
  }
  const { title = '', content = '', contentTxt, contentText, questionTopics = [] } = record
  const { videoId, videoPath, videoCoverPath } = record
  // All fields, in this order: an edit sends what is forgotten here as empty, and another order drops the drafts on phones.
  // A new one comes last, and is undefined where the post has none: then it doesn't count in their basis.
  const start: Writing = {
    title,
    textareaArray: [content, contentTxt ?? contentText ?? filterHTMLTag(content)],
    videoDataArray: videoPath ? [videoId ?? '', videoPath, videoCoverPath ?? '', 0] : [],
    tabelItems: questionTopics.map(({ topic: { id, name } }) => ({ id, name })),
    coverImg: '',
    basis: '',
  }
  return { ...start, basis: JSON.stringify(start) }
}
