import { liveRtcInfo, type GenseeInfo, type LiveStatus, type RtcStatus } from '@/api/live'
import { openScreen } from '@/commons/navigation/screens'
import { stillHere } from '@/commons/navigation/stillHere'
import { root } from '@/commons/root'
import { readBroadcast, useGenseeStore } from '@/store/live/gensee'
import { passEntry } from '../room/passEntry'
import { castIdOf, readSpectator } from './spectator'

export type Visit = {
  live: GenseeInfo
  /** Null for those who only see how the broadcast stands. */
  viewer: { userId: string; nickname: string } | null
  isPaused: boolean
}

/** How a broadcast stands, by what the live service says. */
export const liveStatuses: Record<RtcStatus, LiveStatus> = { 0: 0, 1: 1, 2: 4, 3: 2, 4: 2, 5: 3 }

/** The broadcast for a learner, who passes its entry check unless they have just done so. */
export async function visitOfLearner(id: string): Promise<Visit> {
  await passEntry(id, 2)
  const live = await readBroadcast(id)
  const nickname = root.global.currentUser?.fullName ?? ''
  return { live, viewer: { userId: useGenseeStore().genseeUid, nickname }, isPaused: false }
}

/** The broadcast for somebody who came through a link. While it is on air, they need its key first. */
export async function visitOfSpectator(joinId: string, genseeId: string): Promise<Visit> {
  const castId = castIdOf(joinId)
  const spectator = readSpectator(joinId)
  const isHere = stillHere()
  const info = await liveRtcInfo(castId)
  const status = liveStatuses[info?.status ?? 0]
  if (status === 2 && !spectator && isHere()) {
    const query = { genseeflag: 1, shareFrom: 'outside', joinId }
    await openScreen('activity-gensee-share', { id: genseeId || castId }, { query, replace: true })
  }
  return {
    live: {
      id: castId,
      webCastId: castId,
      subject: info?.subject,
      startTime: info?.preStartTime,
      status,
      liveType: 1,
      businessTopics: [],
      courseHour: 0,
      credit: 0,
      avgScore: 0,
    },
    viewer: spectator && { userId: spectator.userId, nickname: spectator.nickeName },
    isPaused: info?.status === 4,
  }
}
