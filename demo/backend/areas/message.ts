import type { Message } from '@/api/message'
import type { Area } from '../index.ts'
import { oneOf, pageOf, someOf, type ById, type Paged } from '../lists.ts'
import { createTodos } from './homework/todos.ts'
import { createMentions } from './message/mentions.ts'
import { createNotices, newNotice } from './message/notices.ts'

/** Announcements go to managers: they lie over the home page until they are read. */
const announcements: { id: string; title: string; content: string; type: 1 | 2 }[] = [
  {
    id: 'announcement-upgrade',
    title: '今晚系统升级',
    content: '<p>今晚 23:00 至 24:00 升级，期间学习记录会保存在手机里。</p>',
    type: 2,
  },
  {
    id: 'announcement-points',
    title: '积分年底清零提醒',
    content: '<p>请在 <strong>12 月 31 日</strong>前兑换积分。</p>',
    type: 1,
  },
]

type Chosen = { Querystring: { ids?: string } }

/** What waits for a member: tasks, notices, mentions, announcements. */
export const area: Area = (app, { of, sessions, company, commands }) => {
  app.get('/api/v1/system/msg-count', (request) => ({
    todoCount: of(createTodos).countOf(sessions.memberOf(request)),
  }))
  app.get('/api/v1/system/operation/announcement/person-list-all', (request) =>
    sessions.memberOf(request).name.startsWith('manager') ? announcements : [],
  )

  const notices = of(createNotices)
  const noticesPath = '/api/v1/message-cloud/message-notice'
  app.get<Paged>(noticesPath, (request) => {
    const page = pageOf(notices(sessions.memberOf(request)), request.query)
    return { ...page, items: page.items.map(({ content: _content, ...notice }) => notice) }
  })
  app.get<ById>(`${noticesPath}/:id`, (request) =>
    oneOf(notices(sessions.memberOf(request)), request.params.id),
  )
  app.get(`${noticesPath}/getCount`, (request) => ({
    count: notices(sessions.memberOf(request)).filter(isUnread).length,
  }))
  app.put<Chosen>(`${noticesPath}/markRead`, (request) =>
    markRead(notices(sessions.memberOf(request)), request.query.ids),
  )
  app.put<Chosen>(`${noticesPath}/removeAll`, (request) =>
    remove(notices(sessions.memberOf(request)), request.query.ids),
  )

  const mentions = of(createMentions)
  const mentionsPath = '/api/v1/message-cloud/message-at-me'
  app.get<Paged>(mentionsPath, (request) => pageOf(mentions(sessions.memberOf(request)), request.query))
  app.get(`${mentionsPath}/get-count`, (request) => ({
    num: mentions(sessions.memberOf(request)).filter(isUnread).length,
  }))
  app.put<Chosen>(mentionsPath, (request) =>
    markRead(mentions(sessions.memberOf(request)), request.query.ids),
  )
  app.delete<Chosen>(mentionsPath, (request) =>
    remove(mentions(sessions.memberOf(request)), request.query.ids),
  )

  commands.set('sendNotice', {
    says: '发送一条通知',
    asks: { account: 'learner', subject: '今天 18:00 全店盘点' },
    does: ({ account = '', subject = '' }) => {
      const member = company.findMember(account)
      if (member) notices(member).unshift(newNotice({ subject, textContent: `<p>${subject}</p>` }))
    },
  })
}

const isUnread = ({ readStatus }: Message): boolean => readStatus === 0

function markRead(messages: Message[], ids?: string): Record<string, never> {
  for (const message of someOf(messages, ids)) message.readStatus = 1
  return {}
}

function remove(messages: Message[], ids?: string): Record<string, never> {
  for (const message of someOf(messages, ids)) messages.splice(messages.indexOf(message), 1)
  return {}
}
