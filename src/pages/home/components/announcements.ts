import { fetchAnnouncements, type Announcement } from '@/api/announcements'
import { readJson, writeJson } from '@/commons/storage'
import { date } from '@/commons/time'

/** How far the learner has come today. */
type Task = {
  lastDay: string
  /** The learner has closed what was shown. */
  isShow: boolean
  /** Another announcement follows. */
  isShowOther: boolean
}

/**
 * The announcement that is due: the one that follows the last, else the first that the platform tells on this day. An
 * announcement that was left open is still due at the next start.
 */
export async function dueAnnouncement(userId: string): Promise<Announcement | undefined> {
  const task = readJson<Task>(taskKey(userId))
  const following = task?.isShowOther ? followingOf(userId) : undefined
  if (following) return following
  if (task?.isShow && !task.isShowOther && task.lastDay >= date(Date.now())) return undefined

  const all = await fetchAnnouncements()
  const [first] = all
  if (!first) return undefined
  const others = first.type === 2 ? all.filter(({ type }) => type === 1) : []
  writeJson(followingKey(userId), others.length ? others : first)
  writeTask(userId, { isShow: false, isShowOther: others.length > 0 })
  return first
}

/** The learner has closed an announcement: gives the one that comes after it. */
export function closeAnnouncement(userId: string, closed: Announcement): Announcement | undefined {
  const following = readJson<Task>(taskKey(userId))?.isShowOther ? followingOf(userId) : undefined
  const next = following?.id === closed.id ? undefined : following
  writeTask(userId, { isShow: true, isShowOther: !!next })
  return next
}

function followingOf(userId: string): Announcement | undefined {
  const kept = readJson<Announcement[] | Announcement>(followingKey(userId))
  return Array.isArray(kept) ? kept[0] : undefined
}

function writeTask(userId: string, task: Omit<Task, 'lastDay'>): void {
  writeJson(taskKey(userId), { lastDay: date(Date.now()), ...task })
}

const taskKey = (userId: string): string => `public_notice_task-${userId}`
const followingKey = (userId: string): string => `public_notice_other_data-${userId}`
