import { encrypt } from '@/commons/session/crypto'
import { request } from '@/commons/request'
import { ownId } from '@/commons/root'
import { noteOwnChange, withOwnChanges } from './person'

/**
 * The learner's phone number and e-mail address. Codes for a new password go there, too: so only somebody who has
 * received a code there can replace them. The platform remembers that the code came back.
 */

const member = 'api/v1/human/member'

const paths = {
  contact: `${member}/edit-aes-detail`,
  sendCode: `${member}/send-captcha`,
  checkCode: `${member}/check-old-captcha`,
  change: `${member}/update-member-info`,
  isEmailTaken: `${member}/check-email-available`,
  numberCode: `${member}/phone-number/send-captcha`,
  numbers: `${member}/phone-number`,
}

export type ContactKind = 'phoneNumber' | 'email'
/** Empty: the learner can't be reached there. */
export type Contact = Record<ContactKind, string>

export async function getEditAesDetail(): Promise<Contact> {
  const contact = request.get<Partial<Contact>>(paths.contact)
  const { phoneNumber = '', email = '' } = await withOwnChanges(contact.then((known) => known ?? {}))
  return { phoneNumber, email }
}

const checkType = { phoneNumber: 1, email: 2 }

/**
 * Sends a code and tells where it went. To change a phone number or address, one goes to the new one and another, with
 * an empty `to`, to the one that stands. Without `to`, it is for a new password.
 */
export async function sendPhoneCode(kind: ContactKind, to?: string): Promise<string> {
  const receiver = kind === 'phoneNumber' ? { newPhoneNumber: to } : { newEmail: to, isUpdateEmail: 1 }
  const form = { ...(to !== undefined && receiver), checkType: checkType[kind] }
  return (await request.post<{ key?: string }>(paths.sendCode, form))?.key ?? ''
}

/** Refuses a code that wasn't sent to the phone number or address that stands. */
export async function checkOldCaptcha(kind: ContactKind, code: string): Promise<void> {
  const proof = kind === 'phoneNumber' ? { oldPhoneCaptcha: code } : { oldEmailCaptcha: code }
  await request.post(paths.checkCode, { ...proof, checkType: checkType[kind] })
}

/** Sets a phone number or an address, with the code that was sent there. */
export async function changeContact(kind: ContactKind, to: string, code: string): Promise<void> {
  const change =
    kind === 'phoneNumber'
      ? { newPhoneNumber: to, newPhoneCaptcha: code }
      : { newEmail: to, newEmailCaptcha: code, isUpdateEmail: 1, checkType: checkType.email }
  const owner = ownId()
  await request.put(paths.change, change)
  noteOwnChange(owner, { [kind]: to })
}

/** Sets a new password, with a code that was sent to the learner. It ends all their sessions. */
export async function changePassword(kind: ContactKind, password: string, code: string): Promise<void> {
  const change = { password: encrypt(password), checkType: checkType[kind], passCaptcha: code }
  await request.put(paths.change, change)
}

export async function checkEmailUniqueness(email: string): Promise<boolean> {
  return Number(await request.record(paths.isEmailTaken, { email })) === 0
}

/* Further phone numbers */

export async function changePhoneNumberFn(phone: string): Promise<void> {
  await request.post(paths.numberCode, { phone, captcha: '' })
}

export async function saveUserPhone(phone: string, captcha: string): Promise<void> {
  await request.put(paths.numbers, { phone, captcha })
}
