import { ref, watch, type Ref } from 'vue'
import { useRoute } from 'vue-router'
import { fetchOutsideSubject, type OutsideSubject, type Subject } from '@/api/path'
import { showFailure } from '@/commons/failure'
import { useWeChatShare } from '@/commons/phone/useWeChatShare'
import { leaveWith } from '@/commons/navigation/leaveWith'
import { openScreen } from '@/commons/navigation/screens'
import { stillHere } from '@/commons/navigation/stillHere'
import { useIsShown } from '@/commons/navigation/useIsShown'
import { wayOn } from '@/commons/navigation/wayOn'
import { useAwaited } from '@/commons/lists/useAwaited'
import { useComeBack } from '@/commons/lists/useComeBack'
import { useLoaded, type Loaded } from '@/commons/lists/useLoaded'
import { inAMoment } from '@/commons/lists/withExtras'
import { whenBackOnline } from '@/commons/whenBackOnline'
import { noteOpened, tellOpened } from '@/store/path/openedItems'
import { isPageOfPictures, openOutsideSubject, openSubjectLink } from '@/store/path/openSubject'
import { useSubjectStore } from '@/store/path/subject'
import { subjectMessages } from '@/store/path/subjectMessages'

export type SubjectVisit = {
  entered: Loaded<Subject | undefined>
  /** Counts the times that the learner has entered a path. */
  visit: Readonly<Ref<number>>
}

/** Values of `subjectType`: a way through levels, and a path on another site. */
const gameType = 2
const outsideType = 3

/** Milliseconds. The page says that what follows a result will show there. */
const resultsEvery = 20_000

/**
 * The learner enters a path, and comes back to it from its items. A path of another kind leads on to where it is
 * studied.
 */
export function useSubjectVisit(
  idOf: () => string,
  { isOutside = false, isGame = false } = {},
): SubjectVisit {
  const store = useSubjectStore()
  const route = useRoute()
  const visit = ref(1)
  const entered = useLoaded(() => visit.value, enter)
  const isShown = useIsShown()
  useWeChatShare(() => {
    const subject = entered.value.value
    return subject && { title: subject.name, cover: subject.cover, type: 'subject' }
  })

  watch([idOf, isShown], () => {
    if (!isShown.value) return
    const subject = entered.value.value
    const isSameVisit = subject?.id === idOf() && subject === store.subjectInfo
    if (!isSameVisit) visit.value += 1
  })

  async function readMarks(): Promise<void> {
    await entered.arrival()
    if (isShown.value && entered.value.value) await store.updateSubjectChapters().catch(console.warn)
  }
  useComeBack(readMarks)
  whenBackOnline(readMarks)
  useAwaited(() => (entered.value.value && store.awaitsResult ? resultsEvery : undefined), readMarks)

  /** Gives the store's record of the path; nothing where the learner is led on. */
  async function enter(): Promise<Subject | undefined> {
    const id = idOf()
    const isHere = stillHere()
    const isWanted = (): boolean => isShown.value && isHere() && idOf() === id
    const type = isGame ? Promise.resolve(gameType) : typeOf(id)
    const subject = await store.getSubjectInfoDetail(id)
    // Where the path is a page of its own, its type tells how that opens. Elsewhere it may come later.
    const subjectType = await (subject.url ? type : inAMoment(type))
    if (!isWanted()) return undefined

    if (subject.publishClient === 1) return leaveForComputer()
    const leadOn = (): Promise<unknown> => openScreen('subject-detail-game', { id }, { replace: true })
    if (subjectType === gameType && !isGame) {
      await leadOn()
      return undefined
    }
    if (subjectType === undefined) void type.then((late) => late === gameType && isWanted() && leadOn())
    store.UPDATE_SUBJECT_LIST_ITEM({ id, next: (row) => (row.visits = (row.visits ?? 0) + 1) })
    const { url } = subject
    if (url && isOutside) {
      if (isPageOfPictures(url)) await openScreen('StaticLink', { id }, { replace: true })
      else {
        await openScreen('CourseUrl', {}, { query: { url, name: subject.name }, replace: true })
        noteOpened(id)
        void tellOpened()
      }
      return undefined
    }
    if (url) {
      const open = subjectType === outsideType ? openOutsideSubject : openSubjectLink
      wayOn()(() => open({ id, url })).catch(showFailure)
      return undefined
    }
    return store.subjectInfo ?? undefined
  }

  /** Lists give the type along. Where it can't be had, the path is an ordinary one. */
  async function typeOf(id: string): Promise<number> {
    const known = route.query.subjectType
    if (known != null) return Number(known)
    const { subjectType = 0 } = await fetchOutsideSubject(id).catch((failure: unknown): OutsideSubject => {
      console.warn(String(failure))
      return {}
    })
    return subjectType
  }

  async function leaveForComputer(): Promise<undefined> {
    if (isOutside) {
      await openScreen('errorPage', {}, { query: { errorCode: 'subjectOnComputer' }, replace: true })
      return
    }
    await leaveWith(subjectMessages.computerOnly)
  }

  return { entered, visit }
}
