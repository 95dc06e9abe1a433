/**
 * Phones fill numbers in as people read them ("+86 138 0013 8000"), and copied ones bring marks that nobody sees. Every
 * field for a number (`autocomplete="tel"`) gets its digits, before anybody else hears of the change.
 */
export function tidyPhoneNumbers(): void {
  // Some password managers tell the change alone.
  for (const change of ['input', 'change']) document.addEventListener(change, tidy, true)
}

const longest = 11
const countryCode = /^(\+|00)?86/
const digitsOf = (text: string): string => text.replace(/[\s\p{Cf}\p{Pd}().]/gu, '')

function tidy({ target: field }: Event): void {
  if (!(field instanceof HTMLInputElement) || !field.matches('[autocomplete^=tel]')) return
  let number = digitsOf(field.value).replace(countryCode, '')
  // The login page keeps what was typed for the other way to sign in.
  if (/[^\d+]/.test(number)) return
  const behind = digitsOf(field.value.slice(field.selectionStart ?? 0))
  // What is written into a full field stays out, and none of its digits gets lost.
  if (number.length > longest) number = number.slice(0, Math.max(0, longest - behind.length)) + behind
  if (field.value === number) return
  field.value = number
  const cursor = Math.max(0, number.length - behind.length)
  if (field === document.activeElement) field.setSelectionRange(cursor, cursor)
}
