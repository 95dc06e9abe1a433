import { withoutGaps } from '@/commons/composing'
import { isField } from './whatIsCut'

/**
 * A word keeps the gaps of Apple's keyboard when the learner goes on to the next field without confirming it: an account
 * looks right then, and is refused.
 */
export function closeTypedGaps(): void {
  // Nobody takes the word before they are out.
  for (const end of ['compositionend', 'change']) document.addEventListener(end, close, true)
}

function close({ target: field }: Event): void {
  if (!isField(field) || field.type === 'file') return
  const { value, selectionStart: cursor } = field
  const closed = withoutGaps(value)
  if (closed === value) return
  field.value = closed
  // A field for an e-mail address has none.
  if (cursor !== null && field === document.activeElement) {
    const place = withoutGaps(value.slice(0, cursor)).length
    field.setSelectionRange(place, place)
  }
  field.dispatchEvent(new Event('input', { bubbles: true }))
}
