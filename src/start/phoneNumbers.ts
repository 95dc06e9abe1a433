import { commonsStrings } from '@/commons/i18n'
import { showToast } from '@/commons/toast'

/**
 * Phones fill numbers in as people read them ("+86 138 0013 8000"), and copied ones bring marks that nobody sees. Every
 * field for a number (`autocomplete="tel"`) gets its digits, before anybody else hears of the change; one for an account
 * (`autocomplete="username"`) does where a whole number stands in it. Whatever opens the keyboard for digits takes the
 * wide ones of Chinese keyboards as plain ones, too.
 */
export function tidyPhoneNumbers(): void {
  // Some password managers tell the change alone.
  for (const change of ['input', 'change']) document.addEventListener(change, tidy, true)
  // This comes after the login form, which browsers fill in at once.
  for (const field of document.querySelectorAll<HTMLInputElement>(numberFields)) {
    if (field.value) field.dispatchEvent(new Event('input', { bubbles: true }))
  }
}

const numberFields = '[autocomplete^=tel], [autocomplete=username]'
const longest = 11
/** A mere 86 may stand in a number whose beginning is being corrected. In front of too many digits, it is the code. */
const countryCode = /^(\+|00)86|^86(?=1\d{9})/
const digitsOf = (text: string): string => withPlainDigits(text).replace(/[\s\p{Cf}\p{Pd}().]/gu, '')
/** With marks at other places, it is an account: "1001-2026001". */
const wholeNumber = /^\W*((00)?86\W*)?1\d\d\W?\d{4}\W?\d{4}[\s\p{Cf}]*$/u
const isWholeNumber = (text: string): boolean => wholeNumber.test(withPlainDigits(text))

function tidy(event: Event): void {
  const { target: field } = event
  if (!(field instanceof HTMLInputElement)) return
  if (field.matches('[type=tel], [inputmode=numeric], [inputmode=decimal]'))
    write(field, withPlainDigits(field.value))
  const isAccount = field.matches('[autocomplete=username]')
  if (isAccount ? !isWholeNumber(field.value) : !field.matches('[autocomplete^=tel]')) return
  // Pasted, it takes the old one's place.
  const { data } = event as InputEvent
  if (data && isWholeNumber(data)) field.value = data
  let number = digitsOf(field.value).replace(countryCode, '')
  // The login page keeps what was typed for the other way to sign in.
  if (/[^\d+]/.test(number)) return
  const behind = digitsOf(field.value.slice(field.selectionStart ?? 0))
  if (number.length > longest) {
    // What is written into a full field stays out, and none of its digits gets lost.
    number = number.slice(0, Math.max(0, longest - behind.length)) + behind
    showToast(commonsStrings.atMost(longest))
  }
  write(field, number, Math.max(0, number.length - behind.length))
}

function write(field: HTMLInputElement, text: string, cursor = field.selectionStart): void {
  if (field.value === text) return
  field.value = text
  if (field === document.activeElement) field.setSelectionRange(cursor, cursor)
}

/** Chinese keyboards may write "１３８". */
function withPlainDigits(text: string): string {
  return text.replace(/[０-９]/g, (digit) => String('０１２３４５６７８９'.indexOf(digit)))
}
