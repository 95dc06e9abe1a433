import type { SurveyOption } from '@/api/survey'
import { chosenNames } from '@/commons/choice'
import type { ShownOption } from '@/components/question/options'

/** The options of a question, or of a row of a matrix, numbered as they stand. */
export function shownOptions(
  place: { answer: string; questionAttrs: SurveyOption[] },
  showsShares: boolean,
): ShownOption[] {
  const chosen = chosenNames(place)
  return place.questionAttrs.map(({ name, value, selectPercent }, index) => ({
    name: String(name),
    letter: String(index + 1),
    text: value,
    isChosen: chosen.includes(String(name)),
    ...(showsShares && { share: selectPercent ?? 0 }),
  }))
}
