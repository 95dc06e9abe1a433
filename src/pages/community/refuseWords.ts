import { findSensitiveWords } from '@/api/comment'
import { Setback } from '@/commons/failure'
import { askStrings } from './i18n'

/** Before anything is said here: rejects with the words that the firm doesn't want to read. */
export async function refuseSensitiveWords(text: string): Promise<void> {
  const words = await findSensitiveWords(text)
  if (words.length) throw new Setback(askStrings.askContentError.replace('{0}', () => words.join()))
}
