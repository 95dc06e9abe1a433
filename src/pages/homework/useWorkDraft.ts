import { shallowRef, watch, type ShallowRef } from 'vue'
import type { Work } from '@/api/homework'
import { cacheValue, getCacheValue } from '@/commons/cacheData'

/** What a learner writes for a task. */
export type WorkText = Omit<Work, 'taskId'>

/** As the phone keeps it. */
type WorkDraft = {
  workEdit: [title: string, content: string, contentTxt: string]
  /** What had been handed in when the writing began. */
  workBase: [title: string, content: string]
  /** It was sent, and nobody knows yet whether it has arrived. */
  isInDoubt: boolean
}

export type KeptDraft = {
  /** Undefined until the phone has found it. Each change is kept. */
  text: ShallowRef<WorkText | undefined>
  /** Resolves once the phone has kept the last change; nothing where it has. */
  keeping: () => Promise<void> | undefined
  isInDoubt: () => boolean
  setInDoubt: (isInDoubt: boolean) => Promise<void>
  /** The platform has this text now: later changes build on it. */
  setBase: (text: WorkText) => Promise<void>
}

/**
 * The draft of one homework, which outlives the app. It begins with what was handed in, unless the learner has gone on
 * from this very text before.
 */
export function useWorkDraft(draftId: string, handedIn?: WorkText): KeptDraft {
  const text = shallowRef<WorkText>()
  let isInDoubt = false
  let hasNews = false
  let keeping: Promise<void> | undefined

  async function find(): Promise<void> {
    const draft = await getCacheValue<WorkDraft>(draftId).catch((failure: unknown) => {
      console.error('The draft could not be read:', failure)
      return {} as Partial<WorkDraft>
    })
    isInDoubt = !!draft.isInDoubt
    const [title, content] = draft.workBase || []
    const isKnown = !handedIn || (title === handedIn.title && content === handedIn.content)
    text.value = isKnown ? textOf(draft.workEdit) : handedIn
    if (!isKnown) await setBase(handedIn)
  }

  /** While one write runs, the newest text waits for its turn, and those between are left out. */
  async function keep(): Promise<void> {
    while (hasNews && text.value) {
      hasNews = false
      const { title, content, contentTxt } = text.value
      await cacheValue('workEdit', [title, content, contentTxt], draftId)
    }
    keeping = undefined
  }
  watch(
    text,
    () => {
      hasNews = true
      keeping ??= keep()
    },
    { flush: 'sync' },
  )

  function setBase({ title, content }: WorkText): Promise<void> {
    return cacheValue('workBase', [title, content], draftId)
  }

  void find()
  return {
    text,
    keeping: () => keeping,
    isInDoubt: () => isInDoubt,
    setInDoubt: (isNow) => {
      isInDoubt = isNow
      return cacheValue('isInDoubt', isNow, draftId)
    },
    setBase,
  }
}

function textOf([title = '', content = '', contentTxt = ''] = [] as string[]): WorkText {
  return { title, content, contentTxt }
}
