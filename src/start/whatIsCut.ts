import { commonsStrings } from '@/commons/i18n'
import { showToast } from '@/commons/toast'

/** What doesn't fit into a field with a `maxlength` any more, typed or pasted, stays out, and browsers don't say so. */
export function tellWhatIsCut(): void {
  document.addEventListener('paste', ({ target, clipboardData }) =>
    tell(target, lengthBeside(target), clipboardData?.getData('text').trim().length),
  )
  document.addEventListener('beforeinput', ({ target, inputType, data }) => {
    // Of a letter that stays out, iPhones tell nothing but that there was one.
    if (inputType === 'insertText') tell(target, lengthBeside(target), data?.length || 1)
  })
  // A word may be too long while it is being composed: what it becomes counts. Some keyboards take up a word that stands
  // there already, and count it again.
  let besideWord = 0
  document.addEventListener('compositionstart', ({ target }) => (besideWord = lengthBeside(target)))
  document.addEventListener('compositionend', ({ target, data }) => {
    if (isField(target) && target.value.length >= target.maxLength) tell(target, besideWord, data.length)
  })
}

type Field = HTMLInputElement | HTMLTextAreaElement
export const isField = (target: EventTarget | null): target is Field =>
  target instanceof HTMLInputElement || target instanceof HTMLTextAreaElement

/** Of what stands there already, without what is selected and will be replaced. */
function lengthBeside(field: EventTarget | null): number {
  if (!isField(field)) return 0
  const { value, selectionStart, selectionEnd } = field
  return value.length - ((selectionEnd ?? 0) - (selectionStart ?? 0))
}

function tell(field: EventTarget | null, beside: number, added = 0): void {
  if (!isField(field) || field.maxLength < 0) return
  if (beside + added > field.maxLength) showToast(commonsStrings.atMost(field.maxLength))
}
