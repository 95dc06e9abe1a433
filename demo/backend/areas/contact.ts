/*
 * Serves the requests by which a member changes phone number, email or password. Changing a
 * present number or address takes four calls in order: send-captcha with an empty new contact,
 * check-old-captcha, send-captcha with the new one, then update-member-info. Two sets for each
 * member carry the state between them: the first call notes which kind is to be proved, the second
 * records the proof, and the last uses it up. A new password needs no such proof, only a code sent
 * to the present contact.
 */
import type { ContactKind } from '@/api/contact'
import { hidePhoneNumber } from '@/commons/filters'
import type { Area } from '../index.ts'
import { perMember } from '../perMember.ts'
import { refuse } from '../refusal.ts'

const root = '/api/v1/human/member'
const wrongCode = 20134
const codeDigits = 4

type Form = Partial<
  Record<
    | 'checkType'
    | 'newPhoneNumber'
    | 'newEmail'
    | 'oldPhoneCaptcha'
    | 'oldEmailCaptcha'
    | 'newPhoneCaptcha'
    | 'newEmailCaptcha'
    | 'password'
    | 'passCaptcha',
    string
  >
>

/** How members are reached, and the password that a code from there replaces. */
export const area: Area = (app, { cipher, company, messages, sessions }) => {
  /** Members who have given back a code from their present number or address: that allows one change. */
  const provedBy = perMember(() => new Set<ContactKind>())
  /** Members who have asked for such a code. One for a new password proves nothing here. */
  const provingBy = perMember(() => new Set<ContactKind>())
  // Anything but '2', a missing checkType too, means the phone.
  const kindOf = ({ checkType }: Form): ContactKind => (checkType === '2' ? 'email' : 'phoneNumber')
  const isTaken = (contact: string): boolean =>
    company.members.some(({ phone, email }) => [phone, email].includes(contact))

  app.get(`${root}/edit-aes-detail`, (request) => {
    const { phone, email } = sessions.memberOf(request)
    return { phoneNumber: phone, email }
  })

  app.post<{ Body: Form }>(`${root}/send-captcha`, (request) => {
    const member = sessions.memberOf(request)
    const current = kindOf(request.body) === 'email' ? member.email : member.phone
    const { newPhoneNumber, newEmail } = request.body
    const to = newPhoneNumber || newEmail || current
    // An empty string and a missing field differ here, though both send the code to the present
    // contact: an empty newEmail asks for a proof, no field at all doesn't.
    if ((newPhoneNumber ?? newEmail) === '') provingBy(member).add(kindOf(request.body))
    messages.sendCode(to, 'Code to confirm who you are', codeDigits)
    return { key: to.includes('@') ? to : hidePhoneNumber(to) }
  })

  app.post<{ Body: Form }>(`${root}/check-old-captcha`, (request) => {
    const member = sessions.memberOf(request)
    const { oldPhoneCaptcha = '', oldEmailCaptcha = '' } = request.body
    const kind = kindOf(request.body)
    const isRight =
      kind === 'email'
        ? messages.redeem(member.email, oldEmailCaptcha)
        : messages.redeem(member.phone, oldPhoneCaptcha)
    // A right code isn't enough; the member must also have asked for a proof of this kind. The
    // lines after it count on refuse not returning.
    if (!isRight || !provingBy(member).has(kind)) refuse(wrongCode)
    provedBy(member).add(kind)
    return {}
  })

  app.put<{ Body: Form }>(`${root}/update-member-info`, (request) => {
    const member = sessions.memberOf(request)
    const { newPhoneNumber, newPhoneCaptcha = '', newEmail, newEmailCaptcha = '' } = request.body
    const { password, passCaptcha = '' } = request.body
    const proved = provedBy(member)
    // One request makes one change: a password goes before a number, and a number before an email.
    if (password) {
      const from = kindOf(request.body) === 'email' ? member.email : member.phone
      if (!messages.redeem(from, passCaptcha)) refuse(wrongCode)
      member.password = cipher.decrypt(password)
      sessions.endAllOf(member.id)
    } else if (newPhoneNumber) {
      // A member without a number has nothing to prove and may set a first one.
      if (member.phone && !proved.has('phoneNumber')) refuse(wrongCode)
      if (isTaken(newPhoneNumber)) refuse(90110)
      if (!messages.redeem(newPhoneNumber, newPhoneCaptcha)) refuse(wrongCode)
      member.phone = newPhoneNumber
      // Used up only after the change, so a mistyped code for the new number leaves the proof for
      // another try.
      proved.delete('phoneNumber')
    } else if (newEmail) {
      if (!proved.has('email')) refuse(wrongCode)
      if (!messages.redeem(newEmail, newEmailCaptcha)) refuse(wrongCode)
      member.email = newEmail
      proved.delete('email')
    }
    return {}
  })

  // Answers 1 for an address that is taken and 0 for a free one.
  app.get<{ Querystring: { email: string } }>(`${root}/check-email-available`, (request) =>
    isTaken(request.query.email) ? 1 : 0,
  )

  /* Further phone numbers */

  app.post<{ Body: { phone: string } }>(`${root}/phone-number/send-captcha`, (request) => {
    sessions.memberOf(request)
    messages.sendCode(request.body.phone, 'Code for a further phone number', codeDigits)
    return {}
  })
  app.put<{ Body: { phone: string; captcha: string } }>(`${root}/phone-number`, (request) => {
    sessions.memberOf(request)
    const { phone, captcha } = request.body
    if (!messages.redeem(phone, captcha)) refuse(wrongCode)
    return {}
  })
}
