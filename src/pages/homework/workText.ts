import type { Work } from '@/api/homework'
import { filterImgInfo, withoutBlanks } from '@/commons/filters'

/** What a learner writes for a task. */
export type WorkText = Omit<Work, 'taskId'>

type Field = keyof WorkText

/**
 * What there is to write. A new field needs no more than a row at the end, for phones keep the fields in this order: it is
 * then kept, compared and handed in with the others.
 */
const rows: Record<Field, { follows?: Field; essence: (value: string) => unknown }> = {
  title: { essence: withoutBlanks },
  content: { essence: (html) => filterImgInfo(html).imgNum },
  contentTxt: { follows: 'content', essence: withoutBlanks },
}
const fields = Object.keys(rows) as Field[]

const textWith = (valueOf: (field: Field) => string | undefined): WorkText =>
  Object.fromEntries(fields.map((field) => [field, valueOf(field) ?? ''])) as WorkText

/** As phones keep it. */
export type KeptText = string[]
export const keptAs = (text: WorkText): KeptText => fields.map((field) => text[field])
export const textFrom = (kept?: KeptText | ''): WorkText => textWith((field) => kept?.[fields.indexOf(field)])

/** Of a record that says more. */
export const textOf = (record: WorkText): WorkText => textWith((field) => record[field])

const isUnchanged = (field: Field, one: WorkText, other: WorkText): boolean => {
  const { follows = field } = rows[field]
  return one[follows] === other[follows]
}

export function isEqualWork(one: WorkText, other: WorkText): boolean {
  return fields.every((field) => isUnchanged(field, one, other))
}

/** The platform may have tidied the markup: title, words and the number of pictures tell a text. */
export function isSameWork(one: WorkText, other: WorkText): boolean {
  return fields.every((field) => rows[field].essence(one[field]) === rows[field].essence(other[field]))
}

/** What was changed since `before` takes its place in `stored`. */
export function withChanges(stored: WorkText, before: WorkText, written: WorkText): WorkText {
  return textWith((field) => (isUnchanged(field, written, before) ? stored : written)[field])
}
