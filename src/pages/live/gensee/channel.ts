import type { DemandItem } from '@/api/live'
import { settings } from '@/commons/settings'
import { loadVendor } from '@/commons/address/vendorScript'

/** A message of the public chat, as the live service tells it. Times are seconds. */
export type ChatRecord = { sender: string; content: string; sendTime?: number; answerBy?: string }

/** A question; with `answerBy` it is answered. */
export type QaRecord = {
  question: string
  submitor: string
  submitTime?: number
  answer?: string
  answerBy?: string
  answerTime?: number
  isCanceled?: boolean
}

/** What the player tells the page. */
export type ChannelEvents = {
  onPlay: object
  onDataReady: object
  /** 6 the account is used elsewhere, 1 and 7 the room is full. */
  onStatus: { type: number }
  /** Who may write: the learner ("self") or everybody, in the "chat" or with a "question". */
  onSetting: { target: string; option: string; enable: boolean }
  onChatHistory: { list: ChatRecord[]; more?: boolean }
  onQAList: { list: QaRecord[] }
  onStop: object
  onPublicChat: ChatRecord
  onQA: QaRecord
  onPause: object
}

export type Channel = {
  bind: <Event extends keyof ChannelEvents>(
    event: Event,
    handler: (event: { data: ChannelEvents[Event] }) => void,
  ) => void
  /** `done` runs once the service has taken the command. */
  send: (command: string, payload: object, done?: () => void) => void
}

type Viewing = {
  liveId: string
  uid: string
  name: string
  recording?: DemandItem & { number: number }
}

/**
 * Sets the service's player up in an element of the page and gives its channel. The player reads there what it shall show,
 * and to whom. It serves one broadcast or recording; for the next one its script runs anew.
 */
export async function openChannel(place: HTMLElement, viewing: Viewing): Promise<Channel> {
  const { liveId, uid, name, recording } = viewing
  Object.assign(place.dataset, {
    livePlayer: recording ? 'recording' : 'live',
    site: settings().global.genseeUrl,
    liveId,
    uid,
    name,
    ...(recording && {
      recording: recording.number,
      recordId: recording.recordId ?? recording.id,
      accessSecret: recording.accessSecret ?? '',
      recordUrl: recording.recordUrl ?? '',
    }),
  })
  const service = await loadVendor<{ createChannel: () => Channel }>(
    import.meta.env.VITE_LIVE_PLAYER,
    'GS',
    true,
  )
  return service.createChannel()
}
