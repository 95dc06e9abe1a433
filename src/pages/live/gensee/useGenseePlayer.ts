/*
 * Steers the phone's own player over one line of numbered messages and turns what it tells into
 * chat rows, question rows and bans. `open` sends the start values and waits for the player's
 * record, which `take` hands to the waiting promise and to the page. Android and iPhones tell
 * chats and questions in different shapes, which are brought into one here. Texts are cleaned
 * before they are sent, and `arrived` ties a sent text to the sign that confirms it. The player is
 * told to leave before it starts anew and when the page goes.
 */
import { computed, onBeforeUnmount, shallowRef, type ShallowRef } from 'vue'
import { genseeInfoOf, playerAddress, type DemandItem, type GenseeInfo, type GenseeRecord } from '@/api/live'
import { isAndroid } from '@/commons/env'
import { Setback } from '@/commons/failure'
import { goBack } from '@/commons/navigation/history'
import { flagOf } from '@/commons/navigation/screens'
import { usePlayerLine } from '@/commons/phone/playerLine'
import { ownId, root } from '@/commons/root'
import { readText } from '@/commons/storage'
import { showToast } from '@/commons/toast'
import { useGenseeStore } from '@/store/live/gensee'
import { genseeStrings } from '../i18n'
import { createChatLog } from '../room/chatLog'
import type { RoomTab } from '../room/roomKinds'
import {
  ofAndroid,
  ofIos,
  withNews,
  type AndroidQuestion,
  type IosQuestion,
  type NativeQuestion,
} from './nativeQuestions'
import { clock, createBans, nameOf, ownName, questionRow, sendClean, type GenseeTalk } from './talk'

/** The player's commands, by their numbers. Those that begin with "hear" open a channel on iPhones. */
const command = {
  start: 0,
  leave: 1,
  chat: 2,
  ask: 3,
  hearChat: 4,
  hearQuestions: 5,
  hearBack: 6,
  hearShare: 7,
  tellCollected: 8,
  toastOnAndroid: 9,
  hearHands: 10,
  showFiles: 11,
  toastOnIos: 12,
  replay: 13,
}

/**
 * Carries no time, so its rows show none. `chatMsg` is what tells this shape from the iPhone's.
 */
type AndroidChat = { userInfo: { name: string; id: string }; chatMsg: string }
type IosChat = {
  senderName: string
  senderUserID: string
  content: string
  /** Seconds. */
  sendTime: number
  sendSuc?: string
}

/** A player that says nothing for so long will not show this broadcast. */
const patience = 20_000
/** The sign that a message is under way goes first; then the words come that it has arrived. */
const untilConfirmed = 300

export type GenseePlayer = GenseeTalk & {
  /** Starts the player, which then tells what it shows. Again: it starts anew. */
  open: () => Promise<GenseeInfo>
  replay: (recording: DemandItem) => void
  tellTab: (tab: RoomTab) => void
  tellCollected: (isCollected: boolean) => void
  /** The learner may look at the player alone, which fills the phone's screen. */
  toast: (text: string) => void
}

/** The phone's own player of Gensee broadcasts, with its chat and questions. It draws over the place of the picture. */
export function useGenseePlayer(
  id: string,
  hear: {
    live: (live: GenseeInfo) => void
    message: (text: string) => unknown
    share: () => void
    collect: () => void
  },
): GenseePlayer {
  const chats = createChatLog()
  // Only replacing the whole list updates the rows; a change inside it would go unnoticed by a
  // shallow ref.
  const questions: ShallowRef<readonly NativeQuestion[]> = shallowRef([])
  const { set: setBan, ...bans } = createBans()
  const userId = ownId()
  // Set by the first `open` and kept from then on, so it also tells `leave` that there is a player
  // to end.
  let started: ((live: GenseeInfo) => void) | undefined
  let arrived: (() => void) | undefined
  let isOver = false

  const banBy =
    (...ban: ['self' | 'all', 'chat' | 'question']) =>
    (flag: unknown) =>
      setBan(...ban, !!flagOf(String(flag)))

  // These are the numbers of the player's messages, not those of `command`: 3 brings a chat
  // message here, but asks a question there.
  const send = usePlayerLine('genseeBusiness', {
    0: hear.message,
    1: take,
    3: hearChat,
    4: hearQuestion,
    5: goBack,
    6: hear.share,
    7: hear.collect,
    8: ({ id, state }: { id: string; state: number | string }) => {
      // Android's questions start hidden. State 0, as number or text, shows the one with this id;
      // another state hides it again.
      const isShown = String(state) === '0'
      questions.value = questions.value.map((other) => (other.id === id ? { ...other, isShown } : other))
    },
    9: () => (document.activeElement as HTMLElement | null)?.blur(),
    10: (message: string) => showToast(message),
    11: clear,
    12: banBy('self', 'chat'),
    13: banBy('self', 'question'),
    14: banBy('all', 'chat'),
    15: banBy('all', 'question'),
  })

  function open(): Promise<GenseeInfo> {
    // Does nothing the first time; later it ends the running player, so that the new start finds
    // its channels closed.
    leave()
    return new Promise((resolve, reject) => {
      // The learner went back before they were let in.
      if (isOver) return
      // If no record comes in time, the promise fails. A record that comes later still reaches
      // `hear.live`.
      const timer = setTimeout(() => reject(new Setback(genseeStrings.cannotShow)), patience)
      started = (live) => {
        clearTimeout(timer)
        resolve(live)
      }
      send(command.start, startValues(id))
    })
  }

  let hasChannels = false
  function take(record: GenseeRecord): void {
    const { hearChat, hearQuestions, hearBack, hearShare, tellCollected, hearHands } = command
    // The player may send its record several times, but the channels are opened once for each
    // start; `leave` sets the mark back.
    if (!isAndroid && !hasChannels) {
      for (const code of [hearChat, hearQuestions, hearBack, hearShare, tellCollected, hearHands]) send(code)
    }
    hasChannels = true
    const live = genseeInfoOf(record)
    started?.(live)
    hear.live(live)
  }

  function leave(): void {
    if (!started) return
    hasChannels = false
    if (isAndroid) send(command.leave)
    else send(command.hearBack, ['leave'])
  }
  onBeforeUnmount(() => {
    leave()
    isOver = true
  })

  function clear(): void {
    chats.clear()
    questions.value = []
  }

  function confirm(isOwn: boolean): void {
    // Without a text under way, or for somebody else's message, there is nothing to confirm.
    // `arrived` is dropped after its call, so one text gives one toast.
    if (!arrived || !isOwn) return
    arrived()
    arrived = undefined
    setTimeout(() => showToast(genseeStrings.sendSucc), untilConfirmed)
  }

  function hearChat(told: AndroidChat | IosChat): void {
    // Android's player has no sign for what has arrived: whatever comes next says that the line stands.
    confirm(isAndroid || (told as IosChat).sendSuc === '1')
    if ('chatMsg' in told) return say(told.userInfo.name, told.chatMsg)
    const { senderName, senderUserID, content, sendTime } = told
    // The key joins sender, second and text, so the same message told twice has the same key.
    say(senderName, content, clock(sendTime), `${senderUserID} ${sendTime} ${content}`)
  }
  function say(sender: string, text: string, time?: string, key?: string): void {
    const isOwn = sender === ownName()
    chats.hear({ name: nameOf(sender), text, isHtml: true, isOwn, time }, key)
  }

  function hearQuestion(told: AndroidQuestion | IosQuestion): void {
    const isOfIos = 'question' in told
    confirm(!isOfIos || told.question.sendSuc === '1')
    questions.value = withNews(questions.value, isOfIos ? ofIos(told) : ofAndroid(told))
  }

  async function sendAndWait(code: number, text: string, ...values: string[]): Promise<void> {
    try {
      await sendClean(
        text,
        (clean) =>
          new Promise((resolve) => {
            arrived = resolve
            send(code, [clean, ...values])
          }),
      )
    } finally {
      // Also after a failure: a sign that comes late must not confirm a text nobody waits for any
      // more.
      arrived = undefined
    }
  }

  // A question's row takes its place in the full list as its id, before hidden ones are left out.
  // If the first of three is hidden, the others are 1 and 2, and keep these ids when it appears.
  return {
    ...bans,
    chats: chats.rows,
    questions: computed(() =>
      questions.value
        .map((question, at) => ({ ...question, at }))
        .filter(({ isShown, isCanceled }) => isShown && !isCanceled)
        .map(({ at, ...question }) => ({ ...questionRow(question), id: at })),
    ),
    open,
    replay({ id, accessSecret = '', recordId = '', recordUrl = '' }) {
      // What was said in the broadcast or in another recording must not stand beside this one.
      clear()
      send(command.replay, [id, accessSecret, recordId, recordUrl, 'vod'])
    },
    tellTab(tab) {
      if (tab === 'tab-chat') send(command.hearChat)
      if (tab === 'tab-answering') send(command.hearQuestions)
      send(command.showFiles, [tab === 'tab-doc'])
    },
    tellCollected: (isCollected) => send(command.tellCollected, [isCollected]),
    toast(text) {
      send(command.toastOnAndroid, [text])
      send(command.toastOnIos, [text])
    },
    async sendChat(text) {
      // On iPhones the sending ends only when the player confirms the text.
      if (!isAndroid) return sendAndWait(command.chat, text, userId)
      await sendClean(text, async (content) => {
        chats.say({ name: genseeStrings.me, text: content, isOwn: true }, true)
        // On Android the row already stands and nothing waits for the sign; this empty function
        // only lets `confirm` show its toast.
        arrived = () => undefined
        send(command.chat, [content, userId])
      })
    },
    sendQuestion: (text) => sendAndWait(command.ask, text),
  }
}

/** What the player needs to reach the platform by itself. It reads the values by their places. */
function startValues(id: string): unknown[] {
  const { genseeUid, needMobilePublish } = useGenseeStore()
  const { currentUser } = root.global
  // Nothing may be inserted or left out. Without a current user the names and the id are
  // undefined, but still hold their places.
  return [
    playerAddress('access'),
    playerAddress('detail'),
    playerAddress('collect'),
    id,
    readText('save_cookie'),
    currentUser?.fullName,
    playerAddress('download'),
    playerAddress('covers'),
    currentUser?.name,
    'live',
    needMobilePublish,
    playerAddress('updateTerminal'),
    currentUser?.id,
    playerAddress('judgeLecturer'),
    genseeUid,
    playerAddress('enter'),
  ]
}
