import type { TablePlace } from '@/api/competition/jury'
import { optionLetter, type ShownOption } from '@/components/question/options'
import { chosenOption, type TableAnswers } from '@/store/competition/scoreTable'
import { checkoutScore } from '../checkoutScore'
import { matchStrings } from '../i18n'

/** What the judge can choose, and what each is worth. */
export function shownOptions(place: TablePlace, answers: TableAnswers): ShownOption[] {
  const chosen = chosenOption(place, answers)
  return (place.questionAttrs ?? []).map((option, at) => ({
    name: String(option.name),
    letter: optionLetter(at),
    text: option.value,
    isChosen: option === chosen,
    points: matchStrings.score(checkoutScore(option.score)),
  }))
}
