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
