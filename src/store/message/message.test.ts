import { expect, it } from 'vitest'
import { deleteNotices, readMentions, type Notice } from '@/api/message'
import { request } from '@/commons/request'
import { useDemoBackend } from '../../../tests/demoBackend'
import { useMessageStore } from './message'

const { backend, signInColleague } = useDemoBackend()

const requests = (path: string): string[] =>
  backend()
    .controls.received()
    .filter(({ url }) => url.includes(path))
    .map(({ url }) => decodeURIComponent(url.split('?')[1]!))

async function firstNotice(): Promise<Notice> {
  return (await useMessageStore().fetchNotices(1, 10)).items[0]!
}

it('a read notice stays read, and the count waits until the platform knows', async () => {
  signInColleague()
  const message = useMessageStore()
  await message.countWaiting()
  expect(message.waiting).toMatchObject({ notices: 5, mentions: 3 })
  const notice = await firstNotice()

  let answer = (): void => undefined
  backend().controls.trouble({ path: 'markRead', until: new Promise((resolve) => (answer = resolve)) })
  message.markRead('notices', notice)
  expect(message.waiting.notices).toBe(4)
  const listed = await firstNotice()
  expect(listed.readStatus).toBe(0)
  expect(message.isUnread('notices', listed)).toBe(false)

  const counted = message.countWaiting()
  answer()
  await counted
  expect(message.waiting.notices).toBe(4)
  expect(requests('markRead')).toHaveLength(1)
})

it('who asks while the messages are counted waits for the same count, until something is removed', async () => {
  signInColleague()
  const message = useMessageStore()
  const notice = await firstNotice()
  await Promise.all([message.countWaiting(), message.countWaiting()])
  expect(requests('message-at-me/get-count')).toHaveLength(1)

  let answer = (): void => undefined
  backend().controls.trouble({
    path: 'message-notice/getCount',
    until: new Promise((resolve) => (answer = resolve)),
  })
  const counted = message.countWaiting()
  await message.remove('notices', [notice])
  answer()
  await counted
  await expect.poll(() => message.waiting.notices).toBe(4)
})

it('what the platform could not hear is told again with the next list; its plain no counts', async () => {
  signInColleague()
  const message = useMessageStore()
  const notice = await firstNotice()
  backend().controls.trouble({ path: 'markRead', status: 500, times: 1 })
  message.markRead('notices', notice)
  await expect.poll(() => message.read.notices[notice.id]).toBe('unsent')

  backend().controls.trouble({ path: 'markRead', status: 400, times: 1 })
  await firstNotice()
  await expect.poll(() => message.isUnread('notices', notice)).toBe(true)
  expect(requests('markRead')).toEqual([`ids=${notice.id}`, `ids=${notice.id}`])
})

it('what was read here does not count again, though the platform has not heard of it', async () => {
  signInColleague()
  const message = useMessageStore()
  await message.countWaiting()
  const notice = await firstNotice()
  backend().controls.trouble({ path: 'markRead', status: 500 })
  message.markRead('notices', notice)
  await message.countWaiting()
  expect(message.waiting.notices).toBe(4)
})

it('what is deleted or read at once no longer counts, and a count that cannot be read keeps its number', async () => {
  signInColleague()
  const message = useMessageStore()
  await message.countWaiting()
  backend().controls.trouble({ path: 'message-at-me/get-count', status: 500 })
  await message.remove('notices', [await firstNotice()])
  await expect.poll(() => message.waiting).toMatchObject({ notices: 4, mentions: 3 })

  const { items } = await message.fetchNotices(1, 10)
  await message.markAllRead('notices', items)
  await expect.poll(() => message.waiting).toMatchObject({ notices: 0, mentions: 3 })
})

it.each([
  ['read', 'markRead', 4],
  ['read at once', 'markAllRead', 0],
  ['deleted', 'remove', 4],
] as const)('what was just %s does not count again in an older copy', async (_, act, left) => {
  signInColleague()
  const message = useMessageStore()
  await message.countWaiting()
  const { items } = await message.fetchNotices(1, 10)
  const older = await request.get('api/v1/message-cloud/message-notice/getCount', {})
  backend().controls.trouble({ path: 'message-notice/getCount', body: JSON.stringify(older) })
  if (act === 'markRead') message.markRead('notices', items[0]!)
  else await message[act]('notices', act === 'remove' ? items.slice(0, 1) : items)
  await message.countWaiting()
  expect(message.waiting.notices).toBe(left)
})

it('a notice that has come while another one was read counts a little later', async () => {
  signInColleague()
  const message = useMessageStore()
  message.markRead('notices', await firstNotice())
  await message.countWaiting()
  await expect.poll(() => message.waiting.notices, { timeout: 10_000 }).toBe(4)
})

it('hundreds at once fit into their addresses', async () => {
  signInColleague()
  const ids = Array.from({ length: 300 }, (_, at) => `${at}`.padStart(36, '0'))
  await deleteNotices(ids)
  const sent = requests('removeAll')
  expect(Math.max(...sent.map(({ length }) => length))).toBeLessThan(2000)
  expect(sent.flatMap((query) => query.replace('ids=', '').split(',')).toSorted()).toEqual(ids)
})

it('with nothing chosen, too, only the platform’s word is a success', async () => {
  signInColleague()
  backend().controls.trouble({ path: 'message-at-me', status: 500 })
  await expect(readMentions([])).rejects.toThrow()
  expect(requests('message-at-me')).toEqual(['ids='])
})
