import { commonsStrings } from '@/commons/i18n'
import { showToast } from '@/commons/toast'

/** Of a pasted text that is too long, a field with a `maxlength` drops the end, and browsers don't say so. */
export function tellWhatIsCut(): void {
  document.addEventListener('paste', ({ target: field, clipboardData }) => {
    if (!(field instanceof HTMLInputElement || field instanceof HTMLTextAreaElement)) return
    const { value, maxLength, selectionStart, selectionEnd } = field
    const replaced = (selectionEnd ?? 0) - (selectionStart ?? 0)
    const pasted = clipboardData?.getData('text').trim() ?? ''
    const isCut = maxLength >= 0 && value.length - replaced + pasted.length > maxLength
    if (isCut) showToast(commonsStrings.atMost(maxLength))
  })
}
