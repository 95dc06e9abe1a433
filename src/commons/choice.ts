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

export function isChosen(answer: string, name: number | string): boolean {
  return chosenNames({ answer }).includes(String(name))
}

/** Ticks an option of a multiple choice, or takes its tick away. */
export function withToggled(answer: string, name: number | string): string {
  const names = chosenNames({ answer })
  const others = names.filter((known) => known !== String(name))
  return (others.length < names.length ? others : [...names, String(name)]).join()
}

/** The answer once an option has been tapped: chosen, or without its tick. Undefined: one can't tick as many. */
export function answerAfterTap(question: ChoiceQuestion, name: string): string | undefined {
  if (question.type !== multipleChoice) return name
  const answer = withToggled(question.answer, name)
  const isTooMany = question.maxChoice > 0 && chosenNames({ answer }).length > question.maxChoice
  return isTooMany ? undefined : answer
}
