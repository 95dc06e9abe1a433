import { computed, markRaw, reactive, ref, watch, type Ref } from 'vue'
import { getCollect } from '@/api/collections'
import { getExamInfos } from '@/api/exam'
import {
  genseeReview,
  getStudentBusiness,
  getSubStatus,
  relativeGensees,
  submitCancelSub,
  submitSub,
  type GenseeBusinessItem,
  type GenseeInfo,
  type LiveReview,
  type RelatedLive,
} from '@/api/live'
import { componentsScore } from '@/api/scores'
import { getTopics, type Topic } from '@/api/topics'
import { hasSessionEnded } from '@/commons/failure'
import { findById } from '@/commons/lists/findById'
import { useComeBack } from '@/commons/lists/useComeBack'
import { withExtras } from '@/commons/lists/withExtras'
import { masked } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { stillHere } from '@/commons/navigation/stillHere'
import { doubleTapMilliseconds } from '@/commons/openOnce'
import { sendOnce } from '@/commons/sendOnce'
import { dateMinute } from '@/commons/time'
import { wait } from '@/commons/time/wait'
import { showToast } from '@/commons/toast'
import { useOnce } from '@/commons/useOnce'
import { whenBackOnline } from '@/commons/whenBackOnline'
import { toggleCollected } from '@/components/collect'
import { genseeStrings } from '../i18n'
import type { RoomKind } from './roomKinds'

/** An exam brings the learner's best result with it, in hundredths of a point. */
export type LiveResource = GenseeBusinessItem & { topScore?: number }

type Parts = {
  related: RelatedLive[]
  reviews: LiveReview[]
  resources: LiveResource[]
  topics: Topic[]
  /** Undefined until that is known. */
  isSubscribed?: boolean
  /** Empty: not collected. Undefined until that is known. */
  collectId?: string
  hasScore: boolean
}

type Details = Parts & {
  /** What the broadcast is worth to everybody, since the learner has rated it; in tenths of a point. */
  newAverage?: number
}

export type LiveDetails = Details & {
  /** Stands for the lists that couldn't be read, all in one. */
  missing: { status: Readonly<Ref<'ready' | 'loading' | 'failed'>>; reload: () => Promise<void> }
  toggleCollection: () => Promise<void>
  toggleSubscription: () => Promise<void>
  takeScore: (average: number) => void
}

const noDetails = (): Details => ({
  related: [],
  reviews: [],
  resources: [],
  topics: [],
  isSubscribed: undefined,
  collectId: undefined,
  hasScore: false,
  newAverage: undefined,
})

/**
 * What belongs to the broadcast that a room shows, and what the learner does with it. Each part stands as soon as it is
 * there. Nothing is asked for visitors: `liveOf` gives them no broadcast.
 * `toldOfCollecting` gets the words that the learner reads after a tap on the star.
 */
export function useLiveDetails(
  liveOf: () => GenseeInfo | undefined,
  kind: RoomKind,
  toldOfCollecting: (text: string) => void = () => undefined,
): LiveDetails {
  const details = reactive(noDetails())
  const reads: { [Part in keyof Parts]-?: (live: GenseeInfo) => Promise<Parts[Part]> } = {
    related: ({ id }) => relativeGensees(id),
    reviews: ({ id }) => genseeReview(id),
    resources: ({ id }) => readResources(id, kind, details.resources),
    topics: async ({ businessTopics }) => {
      const ids = businessTopics.flatMap(({ topicId }) => topicId ?? [])
      return ids.length ? getTopics(ids) : []
    },
    isSubscribed: ({ id }) => getSubStatus(id),
    collectId: ({ id }) => getCollect(id),
    hasScore: async ({ id }) => (await componentsScore(id)) !== undefined,
  }
  const lost = reactive(new Set<keyof Parts>())
  /** What has been read once stands, though it can't be read again. */
  const known = new Set<keyof Parts>()

  /** What stands `above` comes with it: later, that would push it away from under the finger. */
  async function read(part: keyof Parts, ...above: Promise<void>[]): Promise<void> {
    const live = liveOf()
    if (!live) return
    const before = details[part]
    const isShown = (): boolean => liveOf()?.id === live.id
    try {
      const value = await withExtras<unknown>(reads[part](live), ...above)
      if (!isShown()) return
      lost.delete(part)
      known.add(part)
      // What the learner has changed since then is newer than the answer.
      if (details[part] === before) Object.assign(details, { [part]: value })
    } catch (failure) {
      console.warn(failure)
      if (isShown() && !known.has(part)) lost.add(part)
    }
  }

  watch(
    () => liveOf()?.id,
    () => {
      Object.assign(details, noDetails())
      lost.clear()
      known.clear()
      const resources = read('resources')
      const reviews = read('reviews', resources)
      void read('related', resources, reviews)
      for (const part of ['topics', 'isSubscribed', 'collectId', 'hasScore'] as const) void read(part)
    },
    // Once the room stands: it asks for its picture first.
    { immediate: true, flush: 'post' },
  )

  // An exam that comes with the broadcast may still be marked.
  useComeBack(() => read('resources'))

  const isReadingAgain = ref(false)
  const missing: LiveDetails['missing'] = {
    status: computed(() => {
      const lacksRows = [...lost].some((part) => Array.isArray(details[part]))
      return !lacksRows ? 'ready' : isReadingAgain.value ? 'loading' : 'failed'
    }),
    async reload() {
      isReadingAgain.value = true
      await Promise.all([...lost].map((part) => read(part)))
      isReadingAgain.value = false
    },
  }
  whenBackOnline(() => lost.size && missing.reload())

  const tell = (message: string): unknown => showToast(message, { duration: 1000 })

  async function toggleCollection(): Promise<void> {
    const live = liveOf()
    if (!live) return
    const { id, subject = '', coverPath: cover } = live
    const tellAll = (text: string): void => {
      tell(text)
      toldOfCollecting(text)
    }
    try {
      const item = { businessId: id, businessType: '5', collectName: subject, cover } as const
      const done = await toggleCollected(item, {
        idNow: () => details.collectId,
        show: (collectId) => liveOf()?.id === id && (details.collectId = collectId ?? ''),
      })
      if (done === 'added') tellAll(genseeStrings.collectionSuccess)
      if (done === 'removed') tellAll(genseeStrings.deleteCollectionSuccess)
    } catch (failure) {
      console.error(failure)
      if (hasSessionEnded(failure)) return
      tellAll(details.collectId ? genseeStrings.deleteCollectionError : genseeStrings.collectionError)
    }
  }

  const { run: toggleSubscription } = useOnce(async () => {
    const live = liveOf()
    if (!live) return
    const { id } = live
    const isHere = stillHere()
    if (details.isSubscribed === undefined) {
      await masked(() => read('isSubscribed'))
      // The button offered to book it: nobody means to cancel with that.
      if (details.isSubscribed || !isHere()) return
    }
    const isSubscribed = !!details.isSubscribed
    const send = isSubscribed ? submitCancelSub : submitSub
    const hasArrived = async () => (await getSubStatus(id)) !== isSubscribed && { subStatus: !isSubscribed }
    const { subStatus = !isSubscribed } = await masked(() =>
      sendOnce({ place: `subscription ${id} ${!isSubscribed}`, send: () => send(id), hasArrived }),
    )
    if (liveOf()?.id !== id) return
    details.isSubscribed = subStatus
    if (!isHere()) return
    if (isSubscribed) {
      tell(genseeStrings.cancelSigupSucc)
      // The second half of a double tap would book it again.
      return await wait(doubleTapMilliseconds)
    }
    const start = dateMinute(live.startTime)
    const message = genseeStrings.sigupSuccMsg(live.subject ?? '', start)
    await showMessageBox({ message })
  })

  function takeScore(newAverage: number): void {
    Object.assign(details, { hasScore: true, newAverage })
  }

  const actions = { toggleCollection, toggleSubscription, takeScore }
  return Object.assign(details, { missing: markRaw(missing), ...actions })
}

/** An exam can be taken without its best result, which joins in when it comes. */
async function readResources(
  id: string,
  { examRow }: RoomKind,
  before: readonly LiveResource[],
): Promise<LiveResource[]> {
  const resources: LiveResource[] = reactive(await getStudentBusiness(id))
  const exams = examRow === 'score' ? resources.filter(isExam) : []
  if (!exams.length) return resources
  const idOf = ({ genseeBusiness }: LiveResource): string => genseeBusiness.businessId
  for (const exam of exams) exam.topScore = before.find((each) => idOf(each) === idOf(exam))?.topScore
  const addResults = async (): Promise<void> => {
    const infos = await getExamInfos(exams.map(idOf))
    for (const exam of exams) exam.topScore = findById(infos, idOf(exam))?.examRegist?.topScore
  }
  return withExtras(resources, addResults())
}

export const isExam = ({ genseeBusiness }: GenseeBusinessItem): boolean => genseeBusiness.businessType === 0
