import { computed, reactive, type ComputedRef, type Ref } from 'vue'
import { root } from '@/commons/root'
import { toTimeString } from '@/commons/time'
import { minGanCi } from '@/store/live/cleanWords'
import { genseeStrings } from '../i18n'
import { speakerName, type ChatRow } from '../room/chatLog'
import { sendInTime } from '../room/sendInTime'
import type { QaRecord } from './channel'

type Ban = 'all' | 'self' | ''
type Rows = Readonly<Ref<readonly ChatRow[]>>

/** What is said and asked in a Gensee room, and how the learner takes part, whichever player brings it. */
export type GenseeTalk = {
  chats: Rows
  questions: Rows
  chatBan: ComputedRef<Ban>
  questionBan: ComputedRef<Ban>
  sendChat: (text: string) => Promise<void>
  sendQuestion: (text: string) => Promise<void>
}

/** Sends a text without the words that the firm doesn't want to read, and gives what was said. */
export function sendClean(text: string, send: (clean: string) => Promise<void>): Promise<string> {
  return sendInTime(async (isLate) => {
    const clean = await minGanCi(text)
    if (!isLate()) await send(clean)
    return clean
  })
}

export const ownName = (): string => root.global.currentUser?.fullName ?? ''
export const nameOf = (name: string): string => (name === ownName() ? genseeStrings.me : speakerName(name))

/** The clock time of a moment in seconds. */
export const clock = (seconds?: number): string => (seconds ? toTimeString(seconds * 1000) : '')

export function questionRow(record: QaRecord): Omit<ChatRow, 'id'> {
  const { question, submitor, submitTime, answer = '', answerBy, answerTime } = record
  const asked = { name: nameOf(submitor), text: question }
  if (!answerBy) return { ...asked, act: genseeStrings.question, time: clock(submitTime) }
  const row = { name: answerBy, text: answer, act: genseeStrings.answer, isLecturer: true }
  return { ...row, answered: asked, time: clock(answerTime) }
}

/** Who may not write: the learner, or everybody. */
export function createBans(): Pick<GenseeTalk, 'chatBan' | 'questionBan'> & {
  set: (who: 'self' | 'all', what: 'chat' | 'question', isBanned: boolean) => void
} {
  const bans = reactive({ chat: { self: false, all: false }, question: { self: false, all: false } })
  const banOn = (what: 'chat' | 'question'): ComputedRef<Ban> =>
    computed(() => (bans[what].all ? 'all' : bans[what].self ? 'self' : ''))
  return {
    chatBan: banOn('chat'),
    questionBan: banOn('question'),
    set: (who, what, isBanned) => (bans[what][who] = isBanned),
  }
}
