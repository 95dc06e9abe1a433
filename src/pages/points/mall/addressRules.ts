import type { AddressForm } from '@/api/points/addresses'
import validators from '@/commons/validators'
import type { Check } from '@/components/form/CheckedForm.vue'
import { integralMallStrings as texts } from '../i18n/mall'

/** What has to be right before an address can be saved; the first mistake is told. */
export function checksOf(address: AddressForm): Check[] {
  const { recipient, recipientNumber, recipientAddress, postcode } = address
  const isFilled = validators.required.fn
  const hasNoEmoji = validators.checkEmoji.fn
  const { orderAddressee, orderPhone, orderAddressDetail, orderPostcode, noEmpty, formattingError } = texts
  return [
    ['recipient', isFilled(recipient), `${orderAddressee} ${noEmpty}`],
    ['recipientNumber', isFilled(recipientNumber), `${orderPhone} ${noEmpty}`],
    ['recipientAddress', isFilled(recipientAddress), `${orderAddressDetail}${noEmpty}`],
    ['recipient', hasNoEmoji(recipient), validators.checkEmoji.message],
    ['recipientAddress', hasNoEmoji(recipientAddress), validators.checkEmoji.message],
    ['recipientNumber', validators.phone.fn(recipientNumber), `${orderPhone} ${formattingError}`],
    ['postcode', validators.postcode.fn(postcode), `${orderPostcode} ${formattingError}`],
  ]
}

const phoneDigits = 11

/**
 * A phone number as the field takes it. What comes at once was pasted or filled in by the phone, which writes numbers as
 * people read them: "+86 138 0013 8000".
 */
export function phoneTaken(before: string, now: string): string {
  const isTyped = now.length <= before.length + 1
  return (isTyped ? now : now.replace(/^\s*\+86|[\s-]/g, '')).slice(0, phoneDigits)
}
