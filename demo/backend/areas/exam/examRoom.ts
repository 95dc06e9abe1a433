/*
 * Keeps the open control sockets of learners who are answering exams and sends them short texts,
 * such as when a face check ends or time is added. A socket enters the answering map with its
 * first message that carries a known member's token, and leaves it on close. That map decides who
 * is told and whose attempts a command reaches. Where time changes, the attempt's end is moved
 * first and the learner told afterwards.
 */
import type { WebSocket } from 'ws'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { minute } from '../../time.ts'
import { createAttempts, type Attempt } from './attempts.ts'

export type ExamRoom = {
  /** The pause of a face check is over: its time comes back. */
  resume: (attempt: Attempt) => void
}

type ClientMessage = { headers: { Authorization?: string }; data: { examId: string; PING?: string } }

/** The control socket: whoever answers an exam hears here what the platform and its administrators do. */
export function createExamRoom({ of, sessions, sockets, commands, company }: Demo): ExamRoom {
  const attempts = of(createAttempts)
  const answering = new Map<WebSocket, { member: DemoMember; examId: string }>()

  sockets.plain('/api/v1/exam/ws/exam').on('connection', (socket) => {
    socket.on('close', () => answering.delete(socket))
    socket.on('message', (text) => {
      const { headers, data } = JSON.parse(String(text)) as ClientMessage
      // Answered before the token is looked at, so a ping needs no member and leaves the map as it
      // is.
      if (data.PING) return socket.send('PANG')
      const member = sessions.memberWith(headers.Authorization ?? '')
      if (!member) return socket.close()
      // Sent before this socket is put in the map, so the notice goes to sockets already open for
      // the same member and exam, not to the newcomer.
      tell(member.id, 'mutipleClientLogin', data.examId)
      answering.set(socket, { member, examId: data.examId })
    })
  })

  function tell(memberId: string, text: string, examId?: string): void {
    for (const [socket, client] of answering)
      if (client.member.id === memberId && (!examId || client.examId === examId)) socket.send(text)
  }

  function resume(attempt: Attempt): void {
    // Rounded up: a pause of 12.3 seconds moves the end by 13, and the text names the same 13.
    // Without pausedAt it comes to 0.
    const seconds = Math.ceil((Date.now() - (attempt.pausedAt ?? Date.now())) / 1000)
    attempt.pausedAt = undefined
    attempt.endTime += seconds * 1000
    tell(attempt.memberId, `resume_${seconds}#${Date.now()}`, attempt.exam.id)
  }

  /** The attempts that a learner has open now. */
  const openAttempts = (account = ''): Attempt[] =>
    [...answering.values()]
      .filter(({ member }) => member === company.findMember(account))
      .flatMap(({ member, examId }) => attempts.of(member, attempts.findExam(examId)).slice(-1))

  commands.set('submitPaper', {
    says: 'Hand in the paper of',
    asks: { account: 'learner' },
    // No exam is named, so every exam that the learner has open is told; the attempt itself isn't
    // touched here.
    does: ({ account = '' }) => tell(company.findMember(account)?.id ?? '', 'submitPaper'),
  })
  commands.set('timeExpand', {
    says: 'Give more minutes to',
    asks: { account: 'learner', minutes: '5' },
    does: ({ account, minutes }) => {
      for (const attempt of openAttempts(account)) {
        // The old end loses its milliseconds before the minutes are added.
        attempt.endTime = Math.floor(attempt.endTime / 1000) * 1000 + Number(minutes) * minute
        tell(attempt.memberId, `timeExpand_${minutes}#${Date.now()}`, attempt.exam.id)
      }
    },
  })
  commands.set('resume', {
    says: 'Let the exam go on, after a face check, for',
    asks: { account: 'learner' },
    does: ({ account }) => openAttempts(account).forEach(resume),
  })
  commands.set('keepExamsBack', {
    says: 'Let paths and courses hear of exams (now or later) of',
    asks: { account: 'learner', when: 'later' },
    does: ({ account = '', when }) => attempts.keepBack(company.findMember(account)!, when === 'later'),
  })
  commands.set('changeQuestion', {
    says: 'Change the exam question',
    asks: { questionId: 'exam-every-type-1' },
    does: ({ questionId }) => {
      const questions = attempts.exams.flatMap((exam) => exam.questions)
      // Parts of a reading have ids too, such as exam-every-type-10-1, so they join the list.
      const all = questions.flatMap((question) => [question, ...(question.subs ?? [])])
      for (const question of all) if (question.id === questionId) question.changedAt = Date.now()
    },
  })

  return { resume }
}
