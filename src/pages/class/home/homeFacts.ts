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
import { errorCodeOf, hasSessionEnded } from '@/commons/failure'
import { inAMoment } from '@/commons/lists/withExtras'
import { showToast } from '@/commons/toast'
import { useClassStore } from '@/store/class/class'
import { loadClass } from '@/store/class/openedClass'
import { homeStrings } from '../i18n/homeStrings'
import { fetchDay, today, type DayOfClass } from './dayOfClass'
import type { ClassProgress } from './progressLevel'

/** What the first page of a class shows, but for its stages and its attendance. */
export type HomeFacts = { info: ClassInfo } & Extras

/** What the page can do without for a while. Null: it is still on its way; missing: it couldn't be read. */
type Extras = {
  isStudent?: boolean
  hasUnreadNotices?: boolean
  /** Missing, too, where somebody decides who passes. */
  progress?: ClassProgress | null
  todo?: { count: number; first: ClassTask[] } | null
  /** Missing, too, where the class has stages only. */
  day?: DayOfClass | null
  hasPhotos?: boolean | null
  hasVotes?: boolean | null
  hasFiles?: boolean | null
}

const onTheirWay = { hasPhotos: null, hasVotes: null, hasFiles: null }

/**
 * Gives the parts of the class's home at once, so that nothing moves; one that takes longer `comesLate`, and what can't
 * be read stays as it was known. Once the learner has seen the class in this visit, all are asked for together.
 */
export async function fetchHome(
  id: string,
  known: HomeFacts | undefined,
  visit: { isSeen: boolean; isVisitor: boolean; comesLate: (extra: Extras) => void },
): Promise<HomeFacts> {
  const asked = loadClass(id)
  const info = (visit.isSeen && known?.info) || (await asked)
  // What was known yesterday says nothing about today.
  const day = known?.day?.askedOn === today() ? known.day : null
  const [progress, todo] = [known?.progress ?? null, known?.todo ?? null]
  const facts: HomeFacts = { ...onTheirWay, ...known, info, day, progress, todo }
  let isShown = false
  const readers = Object.entries(readersOf(info, visit, known)) as [keyof Extras, () => Promise<unknown>][]
  const extrasAsked = readers.map(async ([part, read]) => {
    const value = await read().catch((failure: unknown) => {
      console.warn(failure)
      return known?.[part] ?? undefined
    })
    Object.assign(facts, { [part]: value })
    if (isShown) visit.comesLate({ [part]: value })
  })
  facts.info = await asked
  await inAMoment(Promise.all(extrasAsked))
  isShown = true
  return facts
}

type Readers = { [Part in keyof Extras]: () => Promise<Extras[Part]> }

/** A visitor from another platform sees their tasks and the day, whatever the kind of class. */
function readersOf(
  info: ClassInfo,
  { isSeen, isVisitor }: { isSeen: boolean; isVisitor: boolean },
  known?: HomeFacts,
): Readers {
  const { id } = info
  const isDaily = isVisitor || info.classType === 1
  const forAll: Readers = {
    isStudent: () => isMember(id),
    hasUnreadNotices: async () => mayHaveNews(info) && hasUnreadNotices(id),
    todo: async () => (isDaily ? todoOf(id) : undefined),
    day: async () => (isDaily ? fetchDay(id) : undefined),
  }
  if (isVisitor) return forAll
  // That there are some isn't asked again.
  const has = (part: 'hasPhotos' | 'hasFiles', ask: (id: string) => Promise<unknown[]>) => async () =>
    (isSeen && known?.[part]) || (await ask(id)).length > 0
  return {
    ...forAll,
    progress: () => progressOf(info),
    hasVotes: async () => (await getFrontyVoteList(id, 1)).items.length > 0,
    hasPhotos: has('hasPhotos', getClassPhotoData),
    hasFiles: has('hasFiles', getClassFiles),
  }
}

async function isMember(id: string): Promise<boolean> {
  try {
    return useClassStore().memberOf === id || (await studentPlusCheck(id))?.status === enrolled
  } catch (failure) {
    if (!hasSessionEnded(failure)) showToast(homeStrings.notEntered(errorCodeOf(failure)))
    throw failure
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
async function todoOf(id: string): Promise<Extras['todo']> {
  const query = { isExpired: 1, activityStatus: 2, page: 1 } as const
  const [count, { items }] = await Promise.all([
    getNotFinishNum(id),
    getMyTasks(id, { ...query, pageSize: mostTasks }),
  ])
  if (!count) return { count, first: [] }
  const left = mostTasks - items.length
  const sections = left ? (await getMySectionTasks(id, { ...query, pageSize: left })).items : []
  return { count, first: [...items, ...sections] }
}
