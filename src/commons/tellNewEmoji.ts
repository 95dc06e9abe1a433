import { showToast } from './toast'
import validators from './validators'

/**
 * Most texts reach the platform without emoji only. Whoever puts one in hears it at once, and not when a long text is
 * sent; one that stands there already isn't told again.
 */
export function tellNewEmoji(before: string, now: string): void {
  if (countOf(now) > countOf(before)) showToast(validators.checkEmoji.message)
}

/** What `checkEmoji` refuses: characters that are two in a string. */
const countOf = (text: string): number => text.length - [...text].length
