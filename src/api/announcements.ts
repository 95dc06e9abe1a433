import { inPath } from '@/commons/address/inPath'
import { request } from '@/commons/request'

const announcements = 'api/v1/system/operation/announcement'

const paths = {
  publicNotice: `${announcements}/person-list-all`,
  insertReadStatus: (id: string) => `${announcements}/insertReadStatus/${inPath(id)}`,
}

/** `content` is HTML. Over the home page, one of type 2 brings the announcements of type 1 after it. */
export type Announcement = {
  id: string
  title: string
  content: string
  type?: 1 | 2
  publishTime?: number | string
  /** Who publishes it. */
  organization?: { name: string }
  /** 0: the learner hasn't opened it yet. */
  isRead?: 0 | 1
  announcementDetail?: { readStatus?: number }
}

/** 1: what organisations tell everybody, for a list; 2: what lies over the home page until it is read. */
export type AnnouncementPlace = 1 | 2

export function fetchAnnouncements(from: AnnouncementPlace = 2): Promise<Announcement[]> {
  return request.list(paths.publicNotice, { from })
}

/** The learner has opened it, wherever it was found. */
export async function markAnnouncementRead(id: string): Promise<void> {
  await request.put(paths.insertReadStatus(id), { from: 1 })
}
