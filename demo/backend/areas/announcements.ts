/*
 * Lists announcements for a member and remembers which ones each member has read. The
 * announcements themselves are shared, while the read ids are kept per member and joined to them
 * only when a list is asked for. Marking one as read therefore shows in that member's next list
 * and in nobody else's.
 */
import type { Announcement } from '@/api/announcements'
import type { Area } from '../index.ts'
import { type ById } from '../lists.ts'
import { perMember } from '../perMember.ts'
import { day, hour } from '../time.ts'

/** `from` 1: what the firm's organisations tell everybody; 2: what lies over the home page until it is read. */
type Told = Announcement & { from: 1 | 2 }

/**
 * The last four get their ids and times from their place: (place * 9 + 1) days and 5 hours ago,
 * which makes 1, 10, 19 and 28 days. They run from newest to oldest, and moving one changes its
 * id, on which the read marks depend.
 */
const createAnnouncements = (): Told[] => [
  {
    id: 'announcement-upgrade',
    from: 2,
    title: '今晚系统升级',
    content: '<p>今晚 23:00 至 24:00 升级，期间学习记录会保存在手机里。</p>',
    type: 2,
    publishTime: Date.now() - 2 * hour,
    organization: { name: '信息技术部' },
  },
  {
    id: 'announcement-points',
    from: 2,
    title: '积分年底清零提醒',
    content: '<p>请在 <strong>12 月 31 日</strong>前兑换积分。</p>',
    type: 1,
    publishTime: Date.now() - day,
    organization: { name: '人力资源部' },
  },
  ...[
    ['学习平台新春值班安排', '人力资源部', '<p>除夕至初六由热线服务组值班，电话 400-820-0000 转 3。</p>'],
    [
      '冬季用电安全提醒',
      '安全生产部',
      '<p>下班前请关闭取暖器。</p><p><img src="/app/banners/check.svg"></p><table><tr><td>门店</td><td>店长检查</td></tr><tr><td>仓库</td><td>值班员检查</td></tr></table><p>不清楚怎么做？先看看<a href="/app/#/study/course/detail/fire-safety">消防安全入门</a>。</p>',
    ],
    ['十二月学习之星名单', '人力资源部', '<p>恭喜冯志远、苏曼、郑一诺三位同事。</p>'],
    ['华东门店服务标准更新说明', '华东销售部', '<p>新版标准从下周一开始执行，旧版同时停用。</p>'],
  ].map(([title = '', name = '', content = ''], place): Told => ({
    id: `announcement-${place + 1}`,
    from: 1,
    title,
    content,
    type: 1,
    publishTime: Date.now() - (place * 9 + 1) * day - 5 * hour,
    organization: { name },
  })),
]

/** What the firm announces. Only managers find something on their home page. */
export const area: Area = (app, { of, sessions }) => {
  const announcements = of(createAnnouncements)
  // A member starts with the two oldest already read, so both states can be seen at once.
  const readBy = perMember(() => new Set(['announcement-3', 'announcement-4']))
  const root = '/api/v1/system/operation/announcement'

  app.get<{ Querystring: { from: string } }>(`${root}/person-list-all`, (request): Announcement[] => {
    const member = sessions.memberOf(request)
    const hasRead = readBy(member)
    // A missing from becomes NaN and matches nothing. Kind 2 is kept for members whose name starts
    // with 'manager', and only its rows carry type. The read mark is sent in two places with the
    // same value.
    return announcements
      .filter(({ from }) => from === Number(request.query.from))
      .filter(({ from }) => from === 1 || member.name.startsWith('manager'))
      .map(({ from, type, ...told }) => ({
        ...told,
        ...(from === 2 && { type }),
        isRead: hasRead.has(told.id) ? 1 : 0,
        announcementDetail: { readStatus: hasRead.has(told.id) ? 1 : 0 },
      }))
  })
  app.put<ById>(`${root}/insertReadStatus/:id`, (request) => {
    // Being a set, it takes a repeated request without any change.
    readBy(sessions.memberOf(request)).add(request.params.id)
    return {}
  })
}
