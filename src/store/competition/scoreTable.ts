import type {
  ScoreTable,
  TableAnswerRecord,
  TableOption,
  TablePlace,
  TableQuestion,
} from '@/api/competition/jury'

/* The rules of a score table: what it asks, what is missing, and what is handed in. */

/** What a judge has answered, by the id of the question or of the matrix row: an option's `name`, or a text. */
export type TableAnswers = Record<string, string>

export const questionTypes = { choice: 1, words: 5, matrix: 9 } as const

/** Where an answer belongs. The row of a matrix stands in its question, every other place is one. */
export type AnswerPlace = { question: TableQuestion; place: TablePlace }

/** In the order to read. Questions of other types ask nothing. */
export function placesOf({ dimensions }: ScoreTable): AnswerPlace[] {
  return dimensions
    .flatMap(({ questions }) => questions)
    .flatMap((question) => {
      if (question.type === questionTypes.matrix)
        return (question.subs ?? []).map((place) => ({ question, place }))
      const isAsked = question.type === questionTypes.choice || question.type === questionTypes.words
      return isAsked ? [{ question, place: question }] : []
    })
}

/** What the platform has of an earlier time. */
export function earlierAnswers(table: ScoreTable): TableAnswers {
  return Object.fromEntries(
    placesOf(table).flatMap(({ place: { id, choose } }) => (choose == null ? [] : [[id, String(choose)]])),
  )
}

export function chosenOption(place: TablePlace, answers: TableAnswers): TableOption | undefined {
  return place.questionAttrs?.find(({ name }) => String(name) === answers[place.id])
}

/** Words may be left out, choices may not. */
export const isRequired = ({ question }: AnswerPlace): boolean => question.type !== questionTypes.words

export function firstGap(table: ScoreTable, answers: TableAnswers): AnswerPlace | undefined {
  return placesOf(table).find((at) => isRequired(at) && !chosenOption(at.place, answers))
}

/** The answers as the platform takes them; what is missing is left out. */
export function answerRecords(table: ScoreTable, answers: TableAnswers): TableAnswerRecord[] {
  return placesOf(table).flatMap(({ question, place }): TableAnswerRecord[] => {
    const { id: questionId } = place
    if (question.type === questionTypes.words)
      return [{ answer: answers[questionId] ?? '', score: question.score ?? 0, questionId }]
    const option = chosenOption(place, answers)
    return option ? [{ answer: option.name, score: option.score ?? 0, questionId }] : []
  })
}
