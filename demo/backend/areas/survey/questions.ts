/*
 * Builds the parts of a survey paper from short calls: the question makers return drafts without
 * ids, and `part` numbers them in the order given. Texts to choose from become options named by
 * their place, and answers quote these names.
 */
import { surveyQuestionTypes } from '@/api/questionTypes'
import type { SurveyDimension, SurveyOption, SurveyPaperQuestion } from '@/api/survey'

type Draft = Omit<SurveyPaperQuestion, 'id'>
type Limits = Pick<SurveyPaperQuestion, 'required' | 'minChoice' | 'maxChoice'>

/** Names are places, since scores are looked up by them. What ends in "……" asks for a note. */
const options = (texts: string[]): SurveyOption[] =>
  texts.map((value, index) => ({
    name: String(index),
    value,
    score: (texts.length - index) * 20,
    ...(value.endsWith('……') && { type: 11 }),
  }))

/**
 * With four texts the scores are 80, 60, 40 and 20.
 */
export const single = (content: string, limits: Limits, ...texts: string[]): Draft => ({
  type: surveyQuestionTypes.single,
  content: `<p>${content}</p>`,
  ...limits,
  questionAttrs: options(texts),
})

/**
 * The type must follow the spread, or that of `single` would win.
 */
export const multiple = (content: string, limits: Limits, ...texts: string[]): Draft => ({
  ...single(content, limits, ...texts),
  type: surveyQuestionTypes.multiple,
})

export const essay = (content: string, limits: Limits = {}): Draft => ({
  type: surveyQuestionTypes.essay,
  content: `<p>${content}</p>`,
  ...limits,
})

/**
 * Row ids stay empty until `part` sets them.
 */
export const matrix = (content: string, limits: Limits, rows: string[], ...texts: string[]): Draft => ({
  type: surveyQuestionTypes.matrix,
  content: `<p>${content}</p>`,
  ...limits,
  subs: rows.map((row) => ({ id: '', content: row, questionAttrs: options(texts) })),
})

/** A part of a paper. Its questions get ids that tell where they stand. */
export function part(
  id: string,
  head: Omit<SurveyDimension, 'questions'>,
  ...drafts: Draft[]
): SurveyDimension {
  // Ids depend on position: the third row of the first question in `week-team` is
  // `week-team-1-row-3`. A question put in between shifts the ids after it, and prepared answers
  // quote such ids.
  const questions = drafts.map((draft, index) => ({
    ...draft,
    id: `${id}-${index + 1}`,
    dimensionId: id,
    ...(draft.subs && {
      subs: draft.subs.map((row, at) => ({ ...row, id: `${id}-${index + 1}-row-${at + 1}` })),
    }),
  }))
  return { ...head, questions }
}
