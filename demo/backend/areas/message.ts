import type { Area } from '../index.ts'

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

/** What waits for a member: tasks, notices, mentions, announcements. */
export const area: Area = (app, { sessions }) => {
  app.get('/api/v1/system/msg-count', () => ({ todoCount: 2 }))
  app.get('/api/v1/message-cloud/message-notice/getCount', () => ({ count: 3 }))
  app.get('/api/v1/message-cloud/message-at-me/get-count', () => ({ num: 1 }))
  app.get('/api/v1/system/operation/announcement/person-list-all', (request) =>
    sessions.memberOf(request).name.startsWith('manager') ? announcements : [],
  )
}
