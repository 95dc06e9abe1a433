/**
 * What somebody has chosen of a question's options, as it travels and is kept: "2", or "2,0" in the order in which they
 * were ticked.
 */
export type Choice = { answer: string }

/** As many as `maxChoice` may be ticked; 0: no limit. */
export type ChoiceQuestion = Choice & { type: number; maxChoice: number }

export const multipleChoice = 2

export function chosenNames({ answer }: Choice): string[] {
  return answer.split(',').filter(Boolean)
}

/** The answer once an option has been tapped: chosen, or without its tick. Undefined: one can't tick as many. */
export function answerAfterTap(question: ChoiceQuestion, name: string): string | undefined {
  const before = chosenNames(question)
  const others = before.filter((known) => known !== name)
  const isMultiple = question.type === multipleChoice
  const names = !isMultiple ? [name] : others.length < before.length ? others : [...before, name]
  const isTooMany = isMultiple && question.maxChoice > 0 && names.length > question.maxChoice
  return isTooMany ? undefined : names.join()
}
