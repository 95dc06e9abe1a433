import { shallowRef, watch, type ShallowRef } from 'vue'
import { cacheValue, getCacheValue } from '@/commons/drafts/cacheData'
import {
  isEqualWork,
  isSameWork,
  keptAs,
  textFrom,
  withChanges,
  type KeptText,
  type WorkText,
} from './workText'

/** As the phone keeps it. */
type WorkDraft = {
  workEdit: KeptText
  /** The text that the platform had when the phone last heard of it: the learner's writing builds on it. */
  workBase: KeptText
  /** The text that the platform had before `workBase`. A screen that was opened earlier may still bring it. */
  workFormer: KeptText
  /** What was sent last: the platform may have it, though its answer was lost. */
  workSent: KeptText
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
  let base = textFrom()
  /** What the phone has kept, as far as this window knows. */
  let kept: WorkText | undefined
  let hasNews = false
  let keeping: Promise<void> | undefined

  async function find(): Promise<void> {
    const draft = await getCacheValue<WorkDraft>(draftId)
    base = textFrom(draft.workBase)
    const isFormer = !!handedIn && !!draft.workFormer && isSameWork(textFrom(draft.workFormer), handedIn)
    const buildsOnIt =
      !handedIn ||
      isFormer ||
      isEqualWork(base, handedIn) ||
      (!!draft.workSent && isSameWork(textFrom(draft.workSent), handedIn))
    kept = buildsOnIt ? textFrom(draft.workEdit) : undefined
    text.value = kept ?? handedIn
    if (!handedIn || isFormer) return
    base = handedIn
    await keepField('workBase', handedIn)
  }

  function keepField(field: keyof WorkDraft, words: WorkText, isTyped = false): Promise<void> {
    return cacheValue(field, keptAs(words), draftId, isTyped)
  }

  /** While one write runs, the newest text waits its turn; older ones are left out. */
  async function keep(): Promise<void> {
    while (hasNews && text.value) {
      hasNews = false
      const written = text.value
      // The editor also tells of what it was given.
      const isTyped = !isSameWork(written, kept ?? handedIn!)
      const edit = kept ? await withOthers(written, kept) : written
      kept = written
      await keepField('workEdit', edit, isTyped)
    }
    keeping = undefined
  }

  /** In another window the same homework may have gone on: only what was changed here takes its place. */
  async function withOthers(written: WorkText, before: WorkText): Promise<WorkText> {
    const { workEdit } = await getCacheValue<WorkDraft>(draftId)
    return workEdit ? withChanges(textFrom(workEdit), before, written) : written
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
