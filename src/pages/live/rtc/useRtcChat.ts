import { computed, onBeforeUnmount, ref, type ComputedRef, type Ref } from 'vue'
import { getRoomUserList, type RoomParams } from '@/api/live'
import { Setback } from '@/commons/failure'
import { readText, writeText } from '@/commons/storage'
import { toTimeString } from '@/commons/time'
import { roughly } from '@/commons/time/wait'
import { whenBackOnline } from '@/commons/whenBackOnline'
import { genseeStrings } from '../i18n'
import { createChatLog, speakerName, type ChatLog } from '../room/chatLog'
import { sendInTime } from '../room/sendInTime'
import { useUntilDone } from '../room/useUntilDone'
import * as messaging from './rongyu'
import type { RoomMessage } from './rongyu'

/** Milliseconds before a lost line is tried again. */
const pause = 3000
/** Messages that are asked for on a return: nobody repeats by themselves what was said meanwhile. */
const enough = 50
/** The chat room in which the learner was last, also before they looked at something else, or loaded the page anew. */
const lastRoomKey = 'live_last_room'
/** Milliseconds by which messages may overtake each other. */
const disorder = 10_000

type Viewer = { userId: string; nickname: string }

export type RtcChat = {
  log: ChatLog
  /** The learner can write. */
  isConnected: Ref<boolean>
  /** The service can't be had for now. */
  hasFailed: Ref<boolean>
  ban: ComputedRef<'all' | 'self' | ''>
  open: (room: RoomParams) => Promise<void>
  send: (text: string) => Promise<void>
}

/**
 * The talk of an RTC room. Who may write, its administrators decide, and nobody else lifts that. Nobody is marked as the
 * lecturer: names are all that the service tells, and everybody chooses their own.
 */
export function useRtcChat(viewer: Viewer | null): RtcChat {
  const log = createChatLog()
  const isConnected = ref(false)
  const hasFailed = ref(false)
  const isAllMuted = ref(false)
  const isMuted = ref(false)
  const ban = computed(() => (isAllMuted.value ? 'all' : isMuted.value ? 'self' : ''))
  let room: RoomParams | undefined
  const untilDone = useUntilDone()

  function say(message: RoomMessage): void {
    const { content, senderUserId, sentTime } = message
    const wrapped = typeof content.message === 'object' ? content.message?.content : undefined
    const { name, contentText = '' } = content.contentText === undefined ? (wrapped ?? {}) : content
    const isOwn = senderUserId === viewer?.userId
    const row = { name: isOwn ? genseeStrings.me : speakerName(name), text: contentText, isOwn }
    log.hear({ ...row, time: toTimeString(sentTime, 'minute') })
  }

  async function mute({ content }: RoomMessage): Promise<void> {
    const isBan = content.extra === 'ban'
    const userId = concerned(content.message)
    const { notices } = genseeStrings
    if (userId === undefined) return
    if (!userId) {
      isAllMuted.value = isBan
      log.hear({ text: isBan ? notices.allNotTalk() : notices.allOpenTalk() })
    } else if (userId === viewer?.userId) {
      isMuted.value = isBan
      log.hear({ text: isBan ? notices.notTalk() : notices.openTalk() })
    } else if (room) {
      const members = await getRoomUserList(room.liveId).catch(() => [])
      const name = members.find((member) => String(member.userId) === userId)?.nickname
      if (name) log.hear({ text: isBan ? notices.otherNotTalk(name) : notices.otherOpenTalk(name) })
    }
  }

  const heard = new Set<string>()
  let newest = 0
  /** Messages from before this time are no news: the learner has heard them, or came too late for them. */
  let since = 0

  /** False: it has been heard before. */
  function isNews(message: RoomMessage): boolean {
    const { messageUId, senderUserId, sentTime, content } = message
    const key = messageUId ?? `${senderUserId} ${sentTime} ${JSON.stringify(content)}`
    const isKnown = heard.has(key)
    heard.add(key)
    return !isKnown
  }

  function hear(message: RoomMessage): void {
    if (message.sentTime < since || !isNews(message)) return
    newest = Math.max(newest, message.sentTime)
    if (['ban', 'remove'].includes(message.content.extra ?? '')) void mute(message)
    else if (message.objectName === 's:person') say(message)
  }

  let nextTry: ReturnType<typeof setTimeout> | undefined
  function connect(): void {
    if (!room || document.hidden) return
    const { rongcloudToken, chatroomId } = room
    const isReturn = readText(lastRoomKey, 'sessionStorage') === chatroomId
    messaging.connect(rongcloudToken, chatroomId, isReturn ? enough : 0, () => {
      isConnected.value = true
      writeText(lastRoomKey, chatroomId, 'sessionStorage')
    })
  }

  async function open(joined: RoomParams): Promise<void> {
    room = joined
    isAllMuted.value = joined.bannedTalk === 1
    isMuted.value = joined.userBanned === 1
    const init = (): Promise<void> =>
      messaging.init(hear, () => {
        since = newest - disorder
        clearTimeout(nextTry)
        nextTry = setTimeout(connect, roughly(pause))
      })
    await untilDone(init, () => {
      hasFailed.value = true
      return false
    })
    hasFailed.value = false
    connect()
  }

  // A phone cuts the line while the page is hidden or the network changes.
  document.addEventListener('visibilitychange', connect)
  whenBackOnline(connect)
  onBeforeUnmount(() => {
    document.removeEventListener('visibilitychange', connect)
    clearTimeout(nextTry)
    if (room) messaging.exitRoom(room.chatroomId)
    room = undefined
  })

  async function send(text: string): Promise<void> {
    const { nickname } = viewer!
    try {
      // On a return, the room tells it again.
      isNews(await sendInTime(() => messaging.sendRoomText(text, nickname, room!.chatroomId)))
    } catch (failure) {
      console.warn(String(failure))
      throw new Setback(genseeStrings.notSent)
    }
    const own = { name: genseeStrings.me, text, isOwn: true }
    log.say({ ...own, time: toTimeString(Date.now(), 'minute') })
  }

  return { log, isConnected, hasFailed, ban, open, send }
}

/** Whom a notice is about; empty: everybody. Undefined where it can't be read. */
function concerned(notice: unknown): string | undefined {
  try {
    const { userId } = JSON.parse(String(notice)) as { userId?: string | number | null }
    return String(userId ?? '')
  } catch {
    return undefined
  }
}
