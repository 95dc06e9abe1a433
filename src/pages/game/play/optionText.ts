import type { GameOption, GameQuestion } from '@/api/game'
import { questionTypes } from '@/api/questionTypes'
import { gameStrings as texts } from '../i18n'

/** HTML. True and false have words of the app's own. */
export function optionText({ type }: GameQuestion, { value }: GameOption): string {
  if (type !== questionTypes.trueOrFalse) return value
  return Number(value) === 1 ? texts.cDecideCorrect : texts.cDecideError
}
