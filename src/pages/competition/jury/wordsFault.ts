import validators from '@/commons/validators'
import { componentsStrings } from '@/components/i18n'

const longest = 3000

/** Why the platform would not take these words; empty: it will. */
export function wordsFault(words: string): string {
  const { checkEmoji, maxLength } = validators
  if (!maxLength.fn(words, longest)) return componentsStrings.componentsTips5
  return checkEmoji.fn(words) ? '' : checkEmoji.message
}
