/**
 * What a question can be, in exams, practices and the quiz game. Papers group their questions by type, in this order.
 * The demo backend reads this table, too.
 */
export const questionTypes = {
  single: 1,
  multiple: 2,
  trueOrFalse: 3,
  ordering: 8,
  blanks: 4,
  essay: 5,
  /** A text with questions of its own. */
  reading: 6,
} as const

export type QuestionType = (typeof questionTypes)[keyof typeof questionTypes]

/** Answered by choosing alone: practices have no others. */
export type ChoiceType = (typeof questionTypes)['single' | 'multiple' | 'trueOrFalse']

/** Answered in one's own words: a person marks it. */
export function isWritten({ type }: { type: QuestionType }): boolean {
  return type === questionTypes.blanks || type === questionTypes.essay
}

/** What a question of a survey can be. */
export const surveyQuestionTypes = {
  single: 1,
  multiple: 2,
  essay: 5,
  /** The same options for several rows. */
  matrix: 9,
} as const

export type SurveyQuestionType = (typeof surveyQuestionTypes)[keyof typeof surveyQuestionTypes]
