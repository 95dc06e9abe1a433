/*
 * Serves the notices and mentions of a member and counts the tasks that wait for them. `notices`
 * and `mentions` each take a member and give that member's array, on which paging, counting,
 * marking and removing all work. `markRead` and `remove` change this array in place and serve both
 * kinds, so the next request sees the result.
 */
import type { Message } from '@/api/message'
import type { Area } from '../index.ts'
import { oneOf, pageOf, someOf, type ById, type Paged } from '../lists.ts'
import { createTodos } from './homework/todos.ts'
import { createMentions } from './message/mentions.ts'
import { createNotices, newNotice } from './message/notices.ts'

type Chosen = { Querystring: { ids?: string } }

/** What waits for a member: tasks, notices, mentions. */
export const area: Area = (app, { of, sessions, company, commands }) => {
  app.get('/api/v1/system/msg-count', (request) => ({
    todoCount: of(createTodos).countOf(sessions.memberOf(request)),
  }))
  const notices = of(createNotices)
  const noticesPath = '/api/v1/message-cloud/message-notice'
  app.get<Paged>(noticesPath, (request) => {
    const page = pageOf(notices(sessions.memberOf(request)), request.query)
    // The list goes without `content`, the long text, which comes with a single notice.
    return { ...page, items: page.items.map(({ content: _content, ...notice }) => notice) }
  })
  app.get<ById>(`${noticesPath}/:id`, (request) =>
    oneOf(notices(sessions.memberOf(request)), request.params.id),
  )
  // The router prefers a fixed path to a parameter, so `getCount` isn't taken for the id of a
  // notice.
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
    says: 'Send a notice',
    asks: { account: 'learner', subject: '今天 18:00 全店盘点' },
    does: ({ account = '', subject = '' }) => {
      const member = company.findMember(account)
      // New notices go in front, since the list is kept newest first. An unknown account changes
      // nothing.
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
  // Cuts the message out of the stored array, as a filtered copy would leave the member's list as
  // it was. The index is looked up afresh each time because every removal shifts what follows.
  for (const message of someOf(messages, ids)) messages.splice(messages.indexOf(message), 1)
  return {}
}
