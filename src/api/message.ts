import { request } from '@/commons/request'

const system = 'api/v1/system'

const paths = {
  todoCount: `${system}/msg-count`,
  noticeCount: 'api/v1/message-cloud/message-notice/getCount',
  mentionCount: 'api/v1/message-cloud/message-at-me/get-count',
}

/** Open to-dos, unread notices, mentions. What can't be read counts as none. */
export async function fetchUnreadCounts(): Promise<number[]> {
  const counts = await Promise.allSettled([
    request.get<{ todoCount?: Count } | null>(paths.todoCount).then((answer) => answer?.todoCount),
    request
      .get<{ count?: Count } | null>(paths.noticeCount, { readStatus: 0 })
      .then((answer) => answer?.count),
    request.get<{ num?: Count } | null>(paths.mentionCount).then((answer) => answer?.num),
  ])
  return counts.map((count) => (count.status === 'fulfilled' && parseInt(String(count.value), 10)) || 0)
}

type Count = number | string
