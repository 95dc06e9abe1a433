import { request } from '@/commons/request'

/** `content` is HTML. One of type 2 brings the announcements of type 1 after it. */
export type Announcement = { id: string; title: string; content: string; type: 1 | 2 }

/** What the platform has to say to the learner today. */
export function fetchAnnouncements(): Promise<Announcement[]> {
  const path = 'api/v1/system/operation/announcement/person-list-all'
  return request.list(path, { from: 2 })
}
