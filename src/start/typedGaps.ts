import { isField } from './whatIsCut'

/**
 * Apple's keyboard for pinyin parts syllables by thin gaps, and leaves them there when the learner goes on to the next
 * field without confirming the word: an account looks right then, and is refused.
 */
export function closeTypedGaps(): void {
  // Nobody takes the word before they are out.
  for (const end of ['compositionend', 'change']) document.addEventListener(end, close, true)
}

const gap = '\u2006'

function close({ target: field }: Event): void {
  if (!isField(field) || field.type === 'file' || !field.value.includes(gap)) return
  const { value, selectionStart: cursor } = field
  const without = (text: string): string => text.replaceAll(gap, '')
  field.value = without(value)
  // A field for an e-mail address has none.
  if (cursor !== null && field === document.activeElement) {
    const place = without(value.slice(0, cursor)).length
    field.setSelectionRange(place, place)
  }
  field.dispatchEvent(new Event('input', { bubbles: true }))
}
