import { shallowRef, watch, type ShallowRef } from 'vue'
import type { Work } from '@/api/homework'
import { cacheValue, getCacheValue } from '@/commons/drafts/cacheData'
import { filterImgInfo } from '@/commons/filters'

/** What a learner writes for a task. */
export type WorkText = Omit<Work, 'taskId'>

type Fields = [title: string, content: string, contentTxt: string]

/** As the phone keeps it. */
type WorkDraft = {
  workEdit: Fields
  /** The text that the platform had when the phone last heard of it: the learner's writing builds on it. */
  workBase: Fields
  /** The text that the platform had before `workBase`. A screen that was opened earlier may still bring it. */
  workFormer: Fields
  /** What was sent last: the platform may have it, though its answer was lost. */
  workSent: Fields
}

export type KeptDraft = {
  /** Undefined until the phone has found it. Each change is kept. */
  text: ShallowRef<WorkText | undefined>
  /** Resolves once the phone has kept the last change; undefined where it has. */
  keeping: () => Promise<void> | undefined
  /** To be called before the text is sent: whatever becomes of the answer, the writing then builds on this text. */
  keepSent: (text: WorkText) => Promise<void>
  /** The platform has it. */
  settle: (text: WorkText) => Promise<void>
}

/**
 * The draft of one homework, which outlives the app. It begins with the text that was handed in, unless the learner has
 * already begun to change that very text.
 */
export function useWorkDraft(draftId: string, handedIn?: WorkText): KeptDraft {
  const text = shallowRef<WorkText>()
  let base = textOf()
  /** What the phone has kept, as far as this window knows. */
  let kept: WorkText | undefined
  let hasNews = false
  let keeping: Promise<void> | undefined

  async function find(): Promise<void> {
    const draft = await getCacheValue<WorkDraft>(draftId)
    base = textOf(draft.workBase)
    const isFormer = !!handedIn && !!draft.workFormer && isSameWork(textOf(draft.workFormer), handedIn)
    const buildsOnIt =
      !handedIn ||
      isFormer ||
      (base.title === handedIn.title && base.content === handedIn.content) ||
      (!!draft.workSent && isSameWork(textOf(draft.workSent), handedIn))
    kept = buildsOnIt ? textOf(draft.workEdit) : undefined
    text.value = kept ?? handedIn
    if (!handedIn || isFormer) return
    base = handedIn
    await keepField('workBase', handedIn)
  }

  function keepField(field: keyof WorkDraft, { title, content, contentTxt }: WorkText): Promise<void> {
    return cacheValue(field, [title, content, contentTxt], draftId)
  }

  /** While one write runs, the newest text waits its turn; older ones are left out. */
  async function keep(): Promise<void> {
    while (hasNews && text.value) {
      hasNews = false
      const written = text.value
      const edit = kept ? await withOthers(written, kept) : written
      kept = written
      await keepField('workEdit', edit)
    }
    keeping = undefined
  }

  /** In another window the same homework may have gone on: only what was changed here takes its place. */
  async function withOthers(written: WorkText, before: WorkText): Promise<WorkText> {
    const { workEdit } = await getCacheValue<WorkDraft>(draftId)
    const stored = workEdit ? textOf(workEdit) : written
    const { content, contentTxt } = written.content === before.content ? stored : written
    return { title: written.title === before.title ? stored.title : written.title, content, contentTxt }
  }
  watch(
    text,
    (written) => {
      // It was only opened. In the same moment, another window may keep something newer.
      if (written === kept) return
      hasNews = true
      keeping ??= keep()
    },
    { flush: 'sync' },
  )

  void find()
  return {
    text,
    keeping: () => keeping,
    keepSent: (sent) => keepField('workSent', sent),
    settle: async (known) => {
      if (!isSameWork(base, known)) await keepField('workFormer', base)
      base = known
      await keepField('workBase', known)
    },
  }
}

/** The platform may have tidied the markup: title, words and the number of pictures tell a text. */
export function isSameWork(one: WorkText, other: WorkText): boolean {
  const traits = ({ title, content, contentTxt }: WorkText): string =>
    [title, contentTxt.replace(/\s+/g, ''), filterImgInfo(content).imgNum].join('\n')
  return traits(one) === traits(other)
}

function textOf(fields?: Fields | ''): WorkText {
  const [title = '', content = '', contentTxt = ''] = fields || []
  return { title, content, contentTxt }
}
