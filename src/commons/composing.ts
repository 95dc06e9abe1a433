import { isAndroid } from './env'

/**
 * The key only ends a word that is being composed: Enter confirms pinyin. Safari tells it by the code alone. Android's
 * keyboards compose each word up to its space, an English one, too: there, the key means what it says.
 */
export function endsWord({ isComposing, keyCode }: KeyboardEvent): boolean {
  return keyCode === 229 || (isComposing && !isAndroid)
}

/** Apple's keyboard for pinyin parts syllables by thin gaps until the word is confirmed: it shows "ok" as "o k". */
export const withoutGaps = (typed: string): string => typed.replaceAll('\u2006', '')
