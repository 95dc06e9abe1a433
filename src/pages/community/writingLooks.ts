import { askStrings as texts } from './i18n'
import { writingStrings } from './i18n/writing'
import type { WritingKind, WritingTask } from './writing'

/** What the composer says and offers for each kind. */
export type WritingLooks = {
  heading: string
  /** Without one there is no title. */
  titleHint?: string
  hint: string
  /** Over the liveliest topics. */
  hotLabel?: string
  hasCover?: boolean
  hasFilm?: boolean
  mostCharacters: number
}

/** In the learner's language of this moment. */
export function looksOf({ kind, id }: WritingTask): WritingLooks {
  const share = { titleHint: texts.askWriteAritclTips7, hint: texts.askWriteAritclTips10, hasCover: true }
  const mostCharacters = 5000
  const looks: Record<WritingKind, WritingLooks> = {
    question: {
      heading: id ? texts.askWriteAritclTips12 : texts.askPutQuestionsTo,
      titleHint: texts.askWriteAritclTips8,
      hint: texts.askWriteAritclTips15,
      hotLabel: texts.askWriteAritclTips6,
      hasFilm: true,
      mostCharacters,
    },
    article: {
      heading: id ? texts.askWriteAritclTips14 : texts.askWriteAritcl,
      titleHint: texts.askWriteAritclTips4,
      hint: texts.askWriteAritclTips5,
      hotLabel: texts.askWriteAritclTips6,
      hasFilm: true,
      mostCharacters,
    },
    share: { ...share, heading: writingStrings.share, hotLabel: texts.askWriteAritclTips11, mostCharacters },
    postedShare: { ...share, heading: writingStrings.editShare, mostCharacters: 3000 },
    discuss: { heading: texts.askWriteAritclTips13, hint: texts.askWriteAritclTips9, mostCharacters },
  }
  return looks[kind]
}
