import { findSensitiveWords } from '@/api/comment'
import { showToast } from '@/commons/toast'
import { liveTexts } from './liveTexts'

/** A text as it may be said in a broadcast: words that the firm doesn't want to read become asterisks. */
export async function minGanCi(text: string): Promise<string> {
  const words = await findSensitiveWords(text)
  if (words.length) {
    const message = liveTexts.contentminganci(words.join())
    showToast(message, { duration: 4000, keepsPlace: true })
  }
  return words.reduce((clean, word) => clean.split(word).join('*'.repeat(word.length)), text)
}
