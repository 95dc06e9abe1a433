/*
 * Looks up exams by their ids and keeps a control socket to those who are answering one. A socket
 * enters the shared map with its first message that isn't a ping and leaves it on closing. The
 * commands at the end find a learner by account and send their order through that map.
 */
import type { WebSocket } from 'ws'
import type { BusinessRecord } from '@/api/records'
import type { SectionExam } from '@/api/course'
import type { Area } from '../index.ts'
import { someOf, type ByIds } from '../lists.ts'

const root = '/api/v1/exam'

export function createExams(): BusinessRecord[] {
  return [
    { id: 'exam-safety', name: '安全知识考试', joinPersonTime: 420 },
    { id: 'exam-service', name: '服务规范小测', joinPersonTime: 86 },
  ]
}

/**
 * The token travels inside the message, since browsers can't set headers on a WebSocket.
 */
type ClientMessage = { headers: { Authorization?: string }; data: { examId: string; PING?: string } }

export const area: Area = (app, { commands, company, of, sessions, sockets }) => {
  const exams = of(createExams)

  app.get<ByIds>(`${root}/exam/front/find-by-ids`, (request): SectionExam[] =>
    someOf(exams, request.query.ids).map((exam) => ({ ...exam, allowExamTimes: 3, isOverByPassExam: 0 })),
  )
  app.get<ByIds>(`${root}/exam/front/find-by-ids-old`, (request) => someOf(exams, request.query.ids))

  /* The control socket: whoever answers an exam hears here what its administrators do. */

  const answering = new Map<WebSocket, { memberId: string; examId: string }>()

  sockets.plain(`${root}/ws/exam`).on('connection', (socket) => {
    socket.on('close', () => answering.delete(socket))
    socket.on('message', (text) => {
      const { headers, data } = JSON.parse(String(text)) as ClientMessage
      // Pings are answered before the token is looked at and don't enter the socket into the map.
      if (data.PING) return socket.send('PANG')
      const member = sessions.memberWith(headers.Authorization ?? '')
      if (!member) return socket.close()
      // Told before this socket is entered below, so that a newly opened page doesn't hear of its
      // own login, only the ones already there.
      tell(member.id, 'mutipleClientLogin', data.examId)
      answering.set(socket, { memberId: member.id, examId: data.examId })
    })
  })

  // Without an examId, the text goes to the member's sockets in every exam.
  function tell(memberId: string, text: string, examId?: string): void {
    for (const [socket, client] of answering)
      if (client.memberId === memberId && (!examId || client.examId === examId)) socket.send(text)
  }

  // The texts are functions so that the time after # is that of sending, not of the start of the
  // server.
  const orders: [name: string, says: string, text: () => string][] = [
    ['submitPaper', 'Hand in the paper of', () => 'submitPaper'],
    ['timeExpand', 'Give five more minutes to', () => `timeExpand_5#${Date.now()}`],
    ['resume', 'Let the exam go on, after two minutes, for', () => `resume_120#${Date.now()}`],
  ]
  for (const [name, says, text] of orders) {
    const does = ({ account = '' }): void => tell(company.findMember(account)?.id ?? '', text())
    commands.set(name, { says, asks: { account: 'learner' }, does })
  }
}
