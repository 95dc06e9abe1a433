import { getNearestSign, type SignSession } from '@/api/class/attendance'
import { closed, enrolled, studentPlusCheck, type ClassInfo } from '@/api/class/classInfo'
import { getClassFiles, getClassPhotoData } from '@/api/class/files'
import { hasUnreadNotices } from '@/api/class/notices'
import {
  getAssessment,
  getMySectionTasks,
  getMyTasks,
  getNotFinishNum,
  getStepAssessment,
  type ClassTask,
} from '@/api/class/tasks'
import { getFrontyVoteList } from '@/api/class/votes'
import { errorCodeOf } from '@/commons/failure'
import { atMost } from '@/commons/time/wait'
import { showToast } from '@/commons/toast'
import { useClassStore } from '@/store/class/class'
import { loadClass } from '@/store/class/openedClass'
import { homeStrings } from '../i18n/homeStrings'
import { fetchDay, today, type DayOfClass } from './dayOfClass'
import type { ClassProgress } from './progressLevel'

/** What the first page of a class shows, but for its stages. */
export type HomeFacts = {
  info: ClassInfo
  isStudent: boolean
  hasUnreadNotices: boolean
  progress?: ClassProgress
  /** The session in which one signs in now, or else the next one. */
  sign?: SignSession
  todo: { count: number; first: ClassTask[] }
  /** Missing: the class has stages only, or its day couldn't be read. Null: its day is still on its way. */
  day?: DayOfClass | null
  hasPhotos: boolean
  hasVotes: boolean
  hasFiles: boolean
}

/** What the page can do without for a while. */
type Extras = Pick<HomeFacts, 'day' | 'hasUnreadNotices' | 'hasPhotos' | 'hasVotes' | 'hasFiles'>
const noExtras: Extras = {
  day: null,
  hasUnreadNotices: false,
  hasPhotos: false,
  hasVotes: false,
  hasFiles: false,
}

/** How long the home waits for its extras once all else is there. Who stands at the door has no time for photos. */
const patience = 1000

/**
 * Gives all parts of the class's home at once, so that nothing moves when one comes late. A part that can't be read
 * stays as it was known. Once the learner has seen the class in this visit, no part waits for another, and that the
 * class has photos or files isn't asked again.
 */
export async function fetchHome(
  id: string,
  known: HomeFacts | undefined,
  isSeen: boolean,
  comesLate: (extra: Partial<Extras>) => void,
): Promise<HomeFacts> {
  const asked = loadClass(id)
  const info = (isSeen && known?.info) || (await asked)
  const isDaily = info.classType === 1
  const orKnown = partsOf(known)
  const has = (part: 'hasPhotos' | 'hasFiles', ask: (id: string) => Promise<unknown[]>) =>
    orKnown(part, async () => (isSeen && known?.[part]) || (await ask(id)).length > 0, false)

  const partsAsked = Promise.all([
    asked.then((latest) => ({ info: latest })),
    isMember(id, known?.isStudent).then((isStudent) => ({ isStudent })),
    orKnown('progress', () => progressOf(info), undefined),
    orKnown('sign', async () => (isDaily ? getNearestSign(id) : undefined), undefined),
    orKnown('todo', async () => (isDaily ? todoOf(id) : nothing), nothing),
  ])

  // What was known yesterday says nothing about today.
  const extras: Partial<Extras> = known?.day?.askedOn === today() ? {} : { day: null }
  let isShown = false
  const extrasAsked = Promise.all(
    [
      orKnown('day', async () => (isDaily ? fetchDay(id) : undefined), undefined),
      orKnown('hasUnreadNotices', async () => mayHaveNews(info) && hasUnreadNotices(id), false),
      orKnown('hasVotes', async () => (await getFrontyVoteList(id, 1)).items.length > 0, false),
      has('hasPhotos', getClassPhotoData),
      has('hasFiles', getClassFiles),
    ].map(async (asked) => {
      const extra = await asked
      if (isShown) comesLate(extra)
      else Object.assign(extras, extra)
    }),
  )
  const parts = await partsAsked
  await atMost(patience, extrasAsked)
  isShown = true
  return Object.assign({}, noExtras, known, extras, ...parts) as HomeFacts
}

/** What a visitor from another platform sees of it: their tasks and the day, whatever the kind of class. */
export async function fetchVisit(id: string, known?: HomeFacts): Promise<HomeFacts> {
  const info = await loadClass(id)
  const orKnown = partsOf(known)
  const parts = await Promise.all([
    isMember(id, known?.isStudent).then((isStudent) => ({ isStudent })),
    orKnown('hasUnreadNotices', async () => mayHaveNews(info) && hasUnreadNotices(id), false),
    orKnown('todo', () => todoOf(id), nothing),
    orKnown('day', () => fetchDay(id), undefined),
  ])
  return Object.assign({ info }, noExtras, ...parts) as HomeFacts
}

/** Asks for a part; what can't be had stays as it was known. */
function partsOf(known?: HomeFacts) {
  return async <Part extends keyof HomeFacts>(
    part: Part,
    ask: () => Promise<HomeFacts[Part]>,
    otherwise: HomeFacts[Part],
  ): Promise<Pick<HomeFacts, Part>> => {
    const value = await ask().catch((failure: unknown) => {
      console.warn(failure)
      return known?.[part] ?? otherwise
    })
    return { [part]: value } as Pick<HomeFacts, Part>
  }
}

const nothing: HomeFacts['todo'] = { count: 0, first: [] }

async function isMember(id: string, known = true): Promise<boolean> {
  try {
    return useClassStore().memberOf === id || (await studentPlusCheck(id))?.status === enrolled
  } catch (failure) {
    showToast(homeStrings.notEntered(errorCodeOf(failure)))
    return known
  }
}

/** Notices count as unread for learners of a class that goes on. */
function mayHaveNews({ id, status, signType }: ClassInfo): boolean {
  return status !== closed && signType !== 4 && !useClassStore().isAtDesk(id)
}

async function progressOf({ id, assessmentType }: ClassInfo): Promise<ClassProgress | undefined> {
  if (assessmentType === 2) return getStepAssessment(id)
  return assessmentType === 3 ? getAssessment(id) : undefined
}

const mostTasks = 3

/** Activities first, then parts of them. */
async function todoOf(id: string): Promise<HomeFacts['todo']> {
  const query = { isExpired: 1, activityStatus: 2, page: 1 } as const
  const [count, { items }] = await Promise.all([
    getNotFinishNum(id),
    getMyTasks(id, { ...query, pageSize: mostTasks }),
  ])
  if (!count) return nothing
  const left = mostTasks - items.length
  const sections = left ? (await getMySectionTasks(id, { ...query, pageSize: left })).items : []
  return { count, first: [...items, ...sections] }
}
