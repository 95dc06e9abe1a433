/*
 * Describes as data how a person's record is edited, in four tables: typed text, a pick from a
 * list, a post, and a contact proved by a code. In each, `now` reads the value that stands from a
 * `Person`, and `changeOf` turns the new one into the `PersonChange` to be saved. What lies
 * between differs: typed text may be checked by `faultOf`, choices are fetched, contacts get a
 * code sent and checked. Nothing here keeps state or saves a change: that is left to the caller.
 */
import type { ContactKind } from '@/api/contact'
import {
  emaitGetApi,
  memberListKeyApi,
  phoneGetApi,
  valiemailCodeApi,
  valiphoneCodeApi,
  type Person,
  type PersonChange,
} from '@/api/person'
import validators from '@/commons/validators'
import { personTexts as texts } from './personTexts'

/** Every field of their own record that learners may change, by the way in which they do it. Words stand in the texts. */

export type WrittenField = {
  now: (person: Person) => string | undefined
  /** Characters. */
  most?: number
  /** It takes several lines. */
  isLong?: boolean
  /** Another text costs something: the one that stands is not sent again. */
  onlyOther?: boolean
  /** What the learner has to put right before it is sent. */
  faultOf?: (text: string, person: Person) => string
  /**
   * Gets the person as well, for a change that has to carry more than the text itself.
   */
  changeOf: (text: string, person: Person) => PersonChange
}

/**
 * `satisfies` checks each entry but keeps the exact keys, from which the name types at the end are
 * made. An annotation as `Record<string, WrittenField>` would widen those names to any string.
 */
export const writtenFields = {
  editName: {
    now: ({ fullName }) => fullName,
    most: 45,
    changeOf: (name) => ({ name }),
  },
  editCredentialsNumber: {
    now: ({ memberDetail }) => memberDetail.credentialValue,
    // Only an identity card has a form to keep: 15 digits, or 17 and then a digit or X in either
    // case. So 16 digits are wrong for a card but pass for another type of document, where any
    // text will do.
    faultOf(text, { memberDetail }) {
      const { missing, wrong } = texts.editCredentialsNumber
      if (!text) return missing
      const isIdentityCard = memberDetail.credentialTypeName === '身份证'
      return isIdentityCard && !/^(\d{15}|\d{17}[\dXx])$/.test(text) ? wrong : ''
    },
    // The type goes along unchanged from the record, so that number and type are sent as a pair.
    changeOf: (credentialValue, { memberDetail: { credentialType } }) => ({
      credentialValue,
      credentialType,
    }),
  },
  editAccount: {
    // Mind the two meanings of `name`: on a `Person` it is the account, beside `fullName`; in a
    // `PersonChange` it is the full name, beside `account`.
    now: ({ name }) => name,
    most: 20,
    onlyOther: true,
    faultOf(text) {
      const { missing, wrong } = texts.editAccount
      return !text ? missing : validators.userName.fn(text) ? '' : wrong
    },
    changeOf: (account) => ({ account }),
  },
  editChangeSummary: {
    now: ({ memberDetail }) => memberDetail.summary,
    most: 200,
    isLong: true,
    changeOf: (summary) => ({ summary }),
  },
} satisfies Record<string, WrittenField>

export type Choice = { id: string; value: string }

type ChosenField = {
  now: (person: Person) => string | number | undefined
  choices: () => Promise<Choice[]>
  changeOf: (id: string) => PersonChange
  /** Another value costs something: the one that stands is not sent again. */
  onlyOther?: boolean
}

export const chosenFields = {
  editGender: {
    now: ({ sex }) => sex,
    choices: async () => [
      { id: '0', value: texts.man },
      { id: '1', value: texts.woman },
    ],
    // Ids of choices are text, while the change takes a number: picking '1' sends `sex: 1`.
    changeOf: (id) => ({ sex: Number(id) }),
  },
  editCertificate: {
    now: ({ memberDetail }) => memberDetail.politicalizationId,
    choices: () => memberListKeyApi(3),
    changeOf: (politicalizationId) => ({ politicalizationId }),
  },
  credentials: {
    now: ({ memberDetail }) => memberDetail.credentialType,
    choices: () => memberListKeyApi(5),
    // Another type of document has another number.
    changeOf: (credentialType) => ({ credentialType, credentialValue: '' }),
    onlyOther: true,
  },
} satisfies Record<string, ChosenField>

type PostField = {
  kind: 'position' | 'job'
  now: (person: Person) => string | undefined
  changeOf: (id: string) => PersonChange
}

/** Fields whose many values belong to the departments. */
export const postFields = {
  editMajoyPosition: {
    kind: 'position',
    now: ({ majorPositionId }) => majorPositionId,
    changeOf: (majorPositionId) => ({ majorPositionId }),
  },
  editjob: {
    kind: 'job',
    // Someone without a job has no value that stands, which gives undefined.
    now: ({ job }) => job?.id,
    changeOf: (jobId) => ({ jobId }),
  },
} satisfies Record<string, PostField>

type ProvedField = {
  kind: ContactKind
  now: (person: Person) => string | undefined
  form: RegExp
  input: { type: 'tel' | 'email'; autocomplete: string }
  sendCode: (to: string) => Promise<{ key?: number }>
  checkCode: (code: string) => Promise<void>
  changeOf: (value: string) => PersonChange
}

export const provedFields = {
  editPhone: {
    kind: 'phoneNumber',
    now: ({ phoneNumber }) => phoneNumber,
    form: /^1[3-9]\d{9}$/,
    input: { type: 'tel', autocomplete: 'tel-national' },
    sendCode: phoneGetApi,
    checkCode: valiphoneCodeApi,
    changeOf: (phoneNumber) => ({ phoneNumber }),
  },
  editMail: {
    kind: 'email',
    now: ({ email }) => email,
    form: /^.+@.+\..+$/,
    input: { type: 'email', autocomplete: 'email' },
    sendCode: emaitGetApi,
    checkCode: valiemailCodeApi,
    // The record calls it `email`, the change `newEmail`.
    changeOf: (newEmail) => ({ newEmail }),
  },
} satisfies Record<string, ProvedField>

export type WrittenFieldName = keyof typeof writtenFields
export type ChosenFieldName = keyof typeof chosenFields
export type ProvedFieldName = keyof typeof provedFields
export type PostFieldName = keyof typeof postFields
/**
 * 'editRoot' stands in none of the four tables, so code that looks up a field by this name has to
 * handle it apart.
 */
export type PersonFieldName =
  WrittenFieldName | ChosenFieldName | PostFieldName | ProvedFieldName | 'editRoot'
