import { getProfileLecturerInfo } from '@/api/centre/lecturer'
import {
  getGenseeDetail,
  getGenseeRecordList,
  type OwnLive,
  type OwnLiveStatus,
  type WatchedLive,
} from '@/api/record/activities'
import { errorCodeOf, isRefusal } from '@/commons/failure'
import { optionsOf, type ListKind, type RowAction } from '@/commons/lists/listKind'
import type { Page, PagedList, PageQuery } from '@/commons/lists/usePagedList'
import { showMessageBox } from '@/commons/messageBox'
import { currentRoute, isLiveRoom } from '@/commons/navigation/history'
import { openScreen } from '@/commons/navigation/screens'
import { ownId } from '@/commons/root'
import { askOnce } from '@/commons/session/askOnce'
import { dateMinute } from '@/commons/time'
import { toneOfState } from '@/components/list/factCard'
import { thingKind, type ThingCard } from '@/components/list/thingCard'
import { useProfileStore } from '@/store/centre/profile'
import { useGenseeStore } from '@/store/live/gensee'
import { openTapped } from '@/store/openAfterSignIn'
import { openItem } from '@/store/openItem'
import { isOwn, mustBeOwn } from '@/store/record/isOwn'
import { recordStrings } from './i18n/records'

type Live = WatchedLive | OwnLive

const wayOn = () => ({
  text: recordStrings.myGensee.find,
  open: () => openScreen('activity-genseeList', { status: '0' }),
})

/** What the learner has watched. */
export function watchedLives(): ListKind<WatchedLive, ThingCard> {
  const texts = recordStrings.myGensee
  return thingKind({
    name: texts.profileViewedMyGensee,
    pageSize: 20,
    fetch: (query: Parameters<typeof getGenseeDetail>[0]) => shownPage(getGenseeDetail(query)),
    filters: { searchStatus: { label: texts.state, options: optionsOf(['', '1', '2', '3', '4'], states()) } },
    cardOf: (live) => cardOf(live, live.lecturerNames),
    open: async ({ id, userId }) => {
      if (await mustBeOwn(userId)) await openItem({ kind: 'live', id })
    },
    wayOn: wayOn(),
  })
}

/** What the learner lectures or has created. */
export function ownLives(
  actionsOf: (live: OwnLive, list: PagedList<OwnLive>) => RowAction[],
): ListKind<OwnLive, ThingCard> {
  const texts = recordStrings.myGensee
  return thingKind({
    name: texts.profileMyGenseeRecord,
    pageSize: 20,
    fetch: async (query: PageQuery & { status: '' | '1' | '2' | '3' | '4' }) =>
      shownPage(getGenseeRecordList({ ...query, lecturerId: await lecturerId() })),
    // This list numbers the states in its own way: here 1 hasn't begun.
    filters: { status: { label: texts.state, options: optionsOf(['', '2', '1', '3', '4'], states()) } },
    cardOf: (live) => ({
      ...cardOf(live),
      mark: isOwn(live.releaseMemberId) ? texts.createdByMe : undefined,
    }),
    open: (live) => openTapped(() => hold(live)),
    actionsOf,
    wayOn: wayOn(),
  })
}

const states = (): string[] => {
  const { all_status, the_ing, the_begin, the_end, theLoadNot } = recordStrings.myGensee
  return [all_status, the_ing, the_begin, the_end, theLoadNot]
}

const stages: (keyof typeof toneOfState)[] = ['notBegun', 'notBegun', 'underWay', 'finished', 'finished']
function cardOf({ subject, status, startTime, coverPath }: Live, lecturers?: string): ThingCard {
  const { gensee_time, lecturer_name, status: words } = recordStrings.myGensee
  return {
    name: subject,
    cover: { type: 'gensee', src: coverPath },
    lines: [
      { label: gensee_time, text: dateMinute(startTime) },
      ...(lecturers ? [{ label: lecturer_name, text: lecturers }] : []),
    ],
    state: { text: words[status] ?? '', tone: toneOfState[stages[status] ?? 'finished'] },
  }
}

/** Known to the platform as a lecturer, or by their own id. */
async function lecturerId(): Promise<string> {
  const card = await askOnce('lecturer card', getProfileLecturerInfo).catch(console.warn)
  return card?.id ?? ownId()
}

/** On air, to come, over, withdrawn: each page in this order. Broadcasts in another state can't be entered. */
const order: OwnLiveStatus[] = [2, 1, 3, 4]

async function shownPage<Row extends Live>(answer: Promise<Page<Row>>): Promise<Page<Row>> {
  try {
    const { items, ...page } = await answer
    const shown = order.flatMap((wanted) => items.filter(({ status }) => Number(status) === wanted))
    return { ...page, items: shown }
  } catch (failure) {
    // Whoever is no lecturer is refused: there is nothing of theirs.
    if (isRefusal(failure) && errorCodeOf(failure)) return { items: [], recordCount: 0 }
    throw failure
  }
}

/** Lecturers go in to hold the broadcast, from the phone if need be. */
async function hold({ id, genseeId = id, liveType }: OwnLive): Promise<void> {
  const isElsewhere = Number(liveType) === 2
  if (isElsewhere && useProfileStore().roles.lecturer)
    return void (await showMessageBox({ message: recordStrings.myGensee.computerOnly }))
  const gensee = useGenseeStore()
  gensee.SET_NEED_MOBILE_PUBLISH(true)
  // Why not, the check has told.
  await gensee.goGenseeInspect({ id: genseeId }).catch(console.warn)
  // A room forgets it as it is left. Where none has opened, the next one would begin with it.
  if (!isLiveRoom(currentRoute().name)) gensee.SET_NEED_MOBILE_PUBLISH(false)
}
