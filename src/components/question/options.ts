/** One option of a choice, as it stands on the screen. */
export type ShownOption = {
  name: string
  /** Empty: a dot stands in its place. */
  letter: string
  /** HTML. */
  text: string
  isChosen: boolean
  /** Known once the learner may see it. */
  isRight?: boolean
  /** What it is worth, where that is shown. */
  points?: string
  /** How many in a hundred chose it, where that is shown. */
  share?: number
}

/** "A" for the first option as it stands on the learner's paper. */
export function optionLetter(index: number): string {
  return String.fromCharCode(65 + index)
}

/** Of the element that holds a question's text: `ChoiceOptions` takes its name for screen readers from it. */
export const textIdOf = (questionId: string): string => `text-${questionId}`
