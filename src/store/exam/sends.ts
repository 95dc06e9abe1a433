import { readJson, removeStored, writeJson } from '@/commons/storage'
import type { UnsentAnswer } from './answerCache'

/*
 * Requests may overtake each other: an answer that was sent first could arrive last, and stand in place of the newer
 * one. What is on its way is remembered on the phone, since a reload or another page sends on.
 */

const sendsKey = 'app.exam.sends'
/** An unanswered request may still be carried out; after so long it won't. */
const afterlife = 90_000

/** Of a request: the version of each answer, by question. `over`: from then on, nothing more comes of it. */
export type Send = {
  id: number
  begun: number
  over: number
  versions: Record<string, number>
  /** The attempt, where another phone sends: which answers, nobody here can tell. */
  unknownOf?: string
}

const read = (): Send[] => readJson<Send[]>(sendsKey) ?? []

function write(sends: Send[]): void {
  const alive = sends.filter(({ over }) => over > Date.now() - afterlife)
  if (alive.length) writeJson(sendsKey, alive)
  else removeStored(sendsKey)
}

export function beginSend(answers: UnsentAnswer[]): Send {
  const begun = Date.now()
  const versions = Object.fromEntries(
    answers.map(({ sid, questionId, time = 0 }) => [`${sid} ${questionId}`, time]),
  )
  const send = { id: Math.random(), begun, over: begun + afterlife, versions }
  write([...read(), send])
  return send
}

/** Another phone had the paper until now: the answers that it still sends are older than those from here. */
export function expectLateSends(recordId: string): void {
  const begun = Date.now()
  const send = { id: Math.random(), begun, over: begun + afterlife, versions: {}, unknownOf: recordId }
  write([...read().filter(({ unknownOf }) => unknownOf !== recordId), send])
}

/** The platform has answered: nothing more comes of it. */
export function endSend(send: Send): void {
  write(read().map((each) => (each.id === send.id ? { ...each, over: Date.now() } : each)))
}

/** The accepted answers that no earlier request can still undo. */
export function settledBy(send: Send, answers: UnsentAnswer[]): UnsentAnswer[] {
  const rivals = read().filter(({ id, over }) => id !== send.id && over > send.begun)
  return answers.filter(({ sid, questionId, time = 0 }) =>
    rivals.every(
      ({ versions, unknownOf }) => unknownOf !== sid && (versions[`${sid} ${questionId}`] ?? time) === time,
    ),
  )
}
