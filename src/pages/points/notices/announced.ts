import {
  fetchAnnouncements,
  markAnnouncementRead,
  type Announcement,
  type AnnouncementPlace,
} from '@/api/announcements'
import { askOnce } from '@/commons/session/askOnce'

export function readAnnouncements(from: AnnouncementPlace, anew = true): Promise<Announcement[]> {
  return askOnce(`announcements ${from}`, () => fetchAnnouncements(from), anew)
}

/**
 * Gives an announcement, which the learner has read from then on. Lists bring the whole texts, which are heavy: a list
 * that was read already serves the page of each announcement. Null where the platform announces it no more.
 */
export async function openAnnouncement(id: string, from: AnnouncementPlace): Promise<Announcement | null> {
  markAnnouncementRead(id).catch(console.warn)
  const find = async (anew: boolean): Promise<Announcement | undefined> =>
    (await readAnnouncements(from, anew)).find((announcement) => String(announcement.id) === id)
  return (await find(false)) ?? (await find(true)) ?? null
}
