/*
 * Runs the service's web player for a live broadcast or a recording and turns its events into chat
 * rows, question rows, bans and player states. `open` gets a channel, and `listen` then binds the
 * events: a live room hears messages as they come, a recording asks for its history. Each call of
 * `open` is a visit, and handlers of an outdated visit stay silent. Sending goes through the
 * channel of the latest visit, so it needs an opened player.
 */
import { onBeforeUnmount, ref, type Ref } from 'vue'
import type { DemandItem, GenseeInfo } from '@/api/live'
import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { leaveWith } from '@/commons/navigation/leaveWith'
import { ownId } from '@/commons/root'
import { showToast } from '@/commons/toast'
import { useGenseeStore } from '@/store/live/gensee'
import { genseeStrings } from '../i18n'
import { createChatLog, type ChatLog } from '../room/chatLog'
import { useUntilDone } from '../room/useUntilDone'
import { openChannel, type Channel, type ChatRecord, type QaRecord } from './channel'
import { clock, createBans, nameOf, ownName, questionRow, sendClean, type GenseeTalk } from './talk'

export type GenseeChannel = GenseeTalk & {
  /** The player stands in its place. In many browsers it waits there for a tap. */
  isOpen: Ref<boolean>
  /**
   * Stays true after the first play; nothing here sets it back.
   */
  isPlaying: Ref<boolean>
  /** The player has come to a stop, or could not be had at all. */
  hasNoVideo: Ref<boolean>
  hasFailed: Ref<boolean>
  /**
   * May be called again: the new visit replaces the earlier one, and a recording also empties the
   * chat and the questions.
   */
  open: (place: HTMLElement, recording?: DemandItem & { number: number }) => Promise<void>
}

/** What was said, and by whom as the lecturer. */
type Talk = { chats: ChatLog; speaker: string }

/**
 * The live room in which the learner was last. The service repeats nothing for whoever has looked at something else in the
 * app, such as the broadcast's survey.
 */
let lastRoom: { name: string; talk: Talk } | undefined

/**
 * Only with status 2 is the talk kept for a return. The key joins learner and broadcast, so
 * another learner on the same device starts with an empty one.
 */
function talkOf({ id, status }: GenseeInfo): Talk {
  const talk = { chats: createChatLog(), speaker: '' }
  if (status !== 2) return talk
  const name = `${ownId()} ${id}`
  if (lastRoom?.name !== name) lastRoom = { name, talk }
  return lastRoom.talk
}

/** The player of a Gensee broadcast or its recordings, with its chat and its questions. */
export function useGenseeChannel(live: GenseeInfo, ended: () => void): GenseeChannel {
  const talk = talkOf(live)
  const { chats } = talk
  const questions = createChatLog()
  const isOpen = ref(false)
  const isPlaying = ref(false)
  const hasNoVideo = ref(false)
  const hasFailed = ref(false)
  const { set: setBan, ...bans } = createBans()
  let channel: Channel | undefined
  const visits = new LatestAnswer()
  const untilDone = useUntilDone()

  function hearChat(record: ChatRecord): void {
    const { sender, content: text, sendTime, answerBy } = record
    // The first name told as `answerBy` stays the lecturer's for the whole talk. Once a record has
    // brought 周启明, later messages sent by 周启明 are marked as the lecturer's.
    talk.speaker ||= answerBy ?? ''
    const isLecturer = !!talk.speaker && sender === talk.speaker
    const isOwn = !isLecturer && sender === ownName()
    const name = isLecturer ? genseeStrings.speaker : nameOf(sender)
    chats.hear({ name, text, isOwn, isLecturer, time: clock(sendTime) }, `${sender} ${sendTime} ${text}`)
  }

  function hearQuestion(record: QaRecord): void {
    const { question, submitor, submitTime, answer, answerTime, isCanceled } = record
    if (isCanceled) return
    // The key tells a question from its answer: asked at 10 and answered at 20, the two records
    // differ in both time and text.
    questions.hear(questionRow(record), `${submitor} ${answerTime ?? submitTime} ${question} ${answer ?? ''}`)
  }

  const open: GenseeChannel['open'] = async (place, recording) => {
    const { genseeUid: uid } = useGenseeStore()
    const isLatest = visits.ask()
    // Until `listen` sets the new channel, `submit` sends nothing and its promise stays open.
    channel = undefined
    if (recording) {
      isOpen.value = false
      chats.clear()
      questions.clear()
    }
    hasFailed.value = false
    const own = await untilDone(
      () => openChannel(place, { liveId: live.id, uid, name: ownName(), recording }),
      () => {
        // A failure counts only for the latest visit. The result is true once another visit has
        // taken over.
        if (isLatest()) hasFailed.value = true
        return !isLatest()
      },
    ).catch(() => undefined)
    if (!own || !isLatest()) return
    // An earlier attempt of this same visit may have set it.
    hasFailed.value = false
    listen(own, isLatest, !!recording)
  }

  function listen(own: Channel, isLatest: () => boolean, isRecording: boolean): void {
    channel = own
    isOpen.value = true
    /** The service's player goes on in the page, also when the learner is somewhere else. */
    const bind: Channel['bind'] = (event, react) => own.bind(event, (told) => isLatest() && react(told))

    bind('onPlay', () => {
      hasNoVideo.value = false
      // Playing on after a pause shows no second toast, as `isPlaying` is still true.
      if (!isPlaying.value) showToast(isRecording ? genseeStrings.playing : genseeStrings.ready)
      isPlaying.value = true
    })
    bind('onStatus', ({ data: { type } }) => {
      if (type === 6) void leaveWith(genseeStrings.signedInElsewhere)
      if (type === 1 || type === 7) void leaveWith(genseeStrings.full)
    })
    bind('onSetting', ({ data: { target, option, enable } }) => {
      // `enable` is turned round into a ban: "self", "chat" and false forbid this learner the
      // chat. Other targets than "self" count as everybody, other options are ignored.
      if (option === 'chat' || option === 'question')
        setBan(target === 'self' ? 'self' : 'all', option, !enable)
    })
    bind('onQAList', ({ data }) => data.list.forEach(hearQuestion))
    if (isRecording) {
      const askForChats = (): void => own.send('submitChatHistory', { timestamp: Date.now() })
      bind('onDataReady', () => {
        askForChats()
        own.send('submitQAList', { timestamp: Date.now() })
      })
      bind('onChatHistory', ({ data: { list, more } }) => {
        list.forEach(hearChat)
        // The history comes in portions; it is asked for again until one arrives without `more`.
        if (more) askForChats()
      })
    } else {
      bind('onPublicChat', ({ data }) => hearChat(data))
      bind('onQA', ({ data }) => hearQuestion(data))
      bind('onPause', () => (hasNoVideo.value = true))
      bind('onStop', () => {
        hasNoVideo.value = true
        ended()
      })
    }
  }

  // The player outlives the page, so its last visit must end here too.
  onBeforeUnmount(() => visits.void())

  function submit(command: string, payload: object): Promise<void> {
    return new Promise((resolve) => channel?.send(command, payload, resolve))
  }

  return {
    ...bans,
    chats: chats.rows,
    questions: questions.rows,
    isOpen,
    isPlaying,
    hasNoVideo,
    hasFailed,
    open,
    async sendChat(text) {
      // The row shows the cleaned text, and only once the service has taken it.
      const said = await sendClean(text, (content) => submit('submitChat', { content, richtext: content }))
      chats.say({ name: genseeStrings.me, text: said, isOwn: true })
    },
    async sendQuestion(text) {
      // A question gets no row here; rows come from `hearQuestion`.
      await sendClean(text, (content) => submit('submitQuestion', { content }))
      showToast(genseeStrings.sendQueRes)
    },
  }
}
