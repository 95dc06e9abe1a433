import { reactive } from 'vue'
import {
  fetchAnnouncements,
  markAnnouncementRead,
  type Announcement,
  type AnnouncementPlace,
} from '@/api/announcements'
import { ownId } from '@/commons/root'
import { askOnce } from '@/commons/session/askOnce'

/**
 * What the learner has read in this visit, whichever way they came to it: right after that, the platform may not say so.
 * No `JustChanged`, for the list would be read once more, with all its texts.
 */
const read = reactive(new Set<string>())
type Announcer = 'mall' | 'firm'
const nameOf = (by: Announcer, id: string): string => `${ownId()} ${by} ${id}`

export function noteRead(by: Announcer, id: string): void {
  read.add(nameOf(by, id))
}

export function hasRead(by: Announcer, id: string): boolean {
  return read.has(nameOf(by, id))
}

export function readAnnouncements(from: AnnouncementPlace, anew = true): Promise<Announcement[]> {
  return askOnce(`announcements ${from}`, () => fetchAnnouncements(from), anew)
}

/**
 * Gives an announcement, which the learner has read from then on. Lists bring the whole texts, which are heavy: a list
 * that was read already serves the page of each announcement. Null where the platform announces it no more.
 */
export async function openAnnouncement(id: string, from: AnnouncementPlace): Promise<Announcement | null> {
  markAnnouncementRead(id).then(() => noteRead('firm', id), console.warn)
  const find = async (anew: boolean): Promise<Announcement | undefined> =>
    (await readAnnouncements(from, anew)).find((announcement) => String(announcement.id) === id)
  return (await find(false)) ?? (await find(true)) ?? null
}
