import { commonsStrings } from './i18n'
import { phoneForm } from './phoneForm'

type Input = unknown

/** One rule for a form's value, and what to tell the learner who broke it. */
type Validator<Limits extends unknown[] = []> = {
  fn: (value: Input, ...limits: Limits) => boolean
  /** In the learner's language. */
  readonly message: string
}

type Message = {
  [Key in keyof typeof commonsStrings]: Key extends `utilValidator${string}` ? Key : never
}[keyof typeof commonsStrings]

/**
 * Takes emoji out of a text: more than `checkEmoji` refuses, arrows and old symbols, too.
 */
const emoji =
  /[\u{1f1e6}-\u{1f1ff}]{2}|[\u{10000}-\u{10ffff}]|[#-9]\ufe0f?\u20e3|[\u2190-\u21ff\u2600-\u27bf\u23e9-\u23f3\u23f8-\u23fa\u25aa\u25ab\u25fb-\u25fe\u3299\u3297\u303d\u3030\u24c2\u203c\u2049\u25b6\u25c0\u00a9\u00ae\u2122\u2139\u2b05-\u2b07\u2b1b\u2b1c\u2b50\u2b55\u231a\u231b\u2328\u23cf\u2934\u2935]/gu

/**
 * Checks of what a learner typed. An empty field passes nearly all of them: `required` alone decides whether it
 * must be filled.
 */
const validators = {
  required: rule('utilValidatorRequired', (value) => typeof value === 'string' && value.trim() !== ''),
  idCard: pattern('utilValidatorIdCard', /^(\d{15}|\d{17}[\dXx])$/),
  number: pattern('utilValidatorNumber', /^-?(\d+|\d{1,3}(,\d{3})+)?(\.\d+)?$/),
  chinese: pattern('utilValidatorChinese', /^[\u4e00-\u9fa5]+$/),
  digits: pattern('utilValidatorDigits', /^\d+$/),
  length: rule('utilValidatorLength', (value, length: number) => textOf(value).length === length),
  minLength: rule(
    'utilValidatorMinLength',
    (value, length: number) => isEmpty(value) || textOf(value).length >= length,
  ),
  maxLength: rule('utilValidatorMaxLength', (value, length: number) => textOf(value).length <= length),
  lessThan: rule('utilValidatorLessThan', (value, limit: number) => Number(value) <= limit),
  min: rule('utilValidatorMin', (value, limit: number) => Number(value) >= limit),
  range: rule(
    'utilValidatorRange',
    (value, low: number, high: number) => isEmpty(value) || (Number(value) >= low && Number(value) <= high),
  ),
  equalTo: rule('utilValidatorEqualTo', (value, other: Input) => value === other),
  phone: pattern('utilValidatorPhone', phoneForm),
  email: pattern('utilValidatorEmail', /^(?=.{1,100}$).+@.+\..+$/),
  postcode: pattern('utilValidatorPostcode', /^\d{6}$/),
  regexp: rule(
    'utilValidatorRegexp',
    (value, wanted: RegExp) => isEmpty(value) || textOf(value).search(wanted) >= 0,
  ),
  /** For a sign-up by invitation: a first character that every keyboard has. */
  checkPwd: rule(
    'utilValidatorCheckPsw',
    (value) => isMixed(String(value ?? '')) && /^[A-Za-z\d@#$%^&_+]/.test(String(value)),
  ),
  checkEmoji: Object.assign(
    rule('utilValidatorCheckEmoji', (value) => !/[\ud800-\udbff][\udc00-\udfff]/.test(String(value ?? ''))),
    { reg: emoji },
  ),
  password: rule('utilValidatorPsw', (value) => {
    const text = String(value ?? '')
    return isMixed(text) && !/^[^A-Za-z\d]+$/.test(text) && !/[\u4e00-\u9fa5]/.test(text)
  }),
  letterOrNum: rule('utilValidatorLetterOrNum', (value) => /^[A-Za-z\d]*$/.test(textOf(value))),
  userName: {
    fn: (value: Input): boolean =>
      /^[A-Za-z\d~!#$%^&*()_+{}":?><`,./;'[\]=\-|\\！￥…（）—【】“”：？》《·，。、；‘’]+$/.test(
        String(value ?? ''),
      ),
    message: "仅支持英文、数字及部分特殊符号(~!#$%^&*()_+,./;[]'/*-)",
  },
  trim,
}

export default validators

/** The text without white space around it; any other value as it is. */
export function trim<Value>(value: Value): Value {
  return (typeof value === 'string' ? value.trim() : value) as Value
}

function rule<Limits extends unknown[]>(
  message: Message,
  fn: (value: Input, ...limits: Limits) => boolean,
): Validator<Limits> {
  return {
    fn,
    get message() {
      return commonsStrings[message]
    },
  }
}

/** Passes what is empty or has this form. */
function pattern(message: Message, form: RegExp): Validator {
  return rule(message, (value) => isEmpty(value) || form.test(String(value)))
}

function textOf(value: Input): string {
  return String(value ?? '').trim()
}

function isEmpty(value: Input): boolean {
  return textOf(value) === ''
}

/** 6 to 20 characters, not of digits or letters alone. */
function isMixed(text: string): boolean {
  return /^.{6,20}$/.test(text) && !/^(\d+|[A-Za-z]+)$/.test(text)
}
