import { showToast } from 'vant/es/toast'
import { computed, onBeforeUnmount, reactive, ref, type ComputedRef, type Ref } from 'vue'
import type { DemandItem } from '@/api/live'
import { showMessageBox } from '@/commons/messageBox'
import { backFromHere } from '@/commons/navigation'
import { root } from '@/commons/root'
import { toTimeString } from '@/commons/time'
import { minGanCi } from '@/store/live/cleanWords'
import { useGenseeStore } from '@/store/live/gensee'
import { genseeStrings } from '../i18n'
import { createChatLog, type ChatLog } from '../room/chatLog'
import { sendInTime } from '../room/sendInTime'
import { openChannel, type Channel, type ChatRecord, type QaRecord } from './channel'

type Ban = 'all' | 'self' | ''

export type GenseeChannel = {
  chats: ChatLog
  questions: ChatLog
  isPlaying: Ref<boolean>
  /** The player has come to a stop, or could not be had at all. */
  hasNoVideo: Ref<boolean>
  hasFailed: Ref<boolean>
  chatBan: ComputedRef<Ban>
  questionBan: ComputedRef<Ban>
  open: (place: HTMLElement, liveId: string, recording?: DemandItem & { number: number }) => Promise<void>
  sendChat: (text: string) => Promise<void>
  sendQuestion: (text: string) => Promise<void>
}

/** The player of a Gensee broadcast or recording, with its chat and its questions. */
export function useGenseeChannel(ended: () => void): GenseeChannel {
  const chats = createChatLog()
  const questions = createChatLog()
  const isPlaying = ref(false)
  const hasNoVideo = ref(false)
  const hasFailed = ref(false)
  const bans = reactive({ selfChat: false, allChat: false, selfQuestion: false, allQuestion: false })
  const banOf = (isAll: boolean, isSelf: boolean): Ban => (isAll ? 'all' : isSelf ? 'self' : '')
  const ownName = root.global.currentUser?.fullName ?? ''
  let channel: Channel | undefined
  let speaker = ''

  const clock = (seconds?: number): string => (seconds ? toTimeString(seconds * 1000) : '')
  const nameOf = (name: string): string => (name === ownName ? genseeStrings.me : name)

  function hearChat(record: ChatRecord): void {
    const { sender, content: text, sendTime, answerBy } = record
    speaker ||= answerBy ?? ''
    const isLecturer = !!speaker && sender === speaker
    const isOwn = !isLecturer && sender === ownName
    const name = isLecturer ? genseeStrings.speaker : nameOf(sender)
    chats.hear({ name, text, isOwn, isLecturer, time: clock(sendTime) }, `${sender} ${sendTime} ${text}`)
  }

  function hearQuestion(record: QaRecord): void {
    const { question, submitor, submitTime, answer = '', answerBy, answerTime, isCanceled } = record
    if (isCanceled) return
    const asker = nameOf(submitor)
    const asked = { name: asker, text: question }
    const row = answerBy
      ? { name: answerBy, text: answer, act: genseeStrings.answer, isLecturer: true, answered: asked }
      : { ...asked, act: genseeStrings.question }
    const time = answerBy ? answerTime : submitTime
    questions.hear({ ...row, time: clock(time) }, `${submitor} ${time} ${question} ${answer}`)
  }

  async function leaveWith(message: string): Promise<void> {
    const goBackFromHere = backFromHere()
    await showMessageBox({ message })
    goBackFromHere()
  }

  const open: GenseeChannel['open'] = async (place, liveId, recording) => {
    const { genseeUid: uid } = useGenseeStore()
    let own: Channel
    channel = undefined
    chats.clear()
    questions.clear()
    hasFailed.value = false
    try {
      own = await openChannel(place, { liveId, uid, name: ownName, recording })
    } catch (failure) {
      console.warn(String(failure))
      hasFailed.value = true
      return
    }
    if (isOver) return
    channel = own

    own.bind('onPlay', () => {
      hasNoVideo.value = false
      if (!isPlaying.value) showToast(recording ? genseeStrings.playing : genseeStrings.ready)
      isPlaying.value = true
    })
    own.bind('onStatus', ({ data: { type } }) => {
      if (type === 6) void leaveWith(genseeStrings.signedInElsewhere)
      if (type === 1 || type === 7) void leaveWith(genseeStrings.full)
    })
    own.bind('onSetting', ({ data: { target, option, enable } }) => {
      const what = option === 'chat' ? 'Chat' : option === 'question' ? 'Question' : undefined
      if (what) bans[`${target === 'self' ? 'self' : 'all'}${what}`] = !enable
    })
    own.bind('onQAList', ({ data }) => data.list.forEach(hearQuestion))
    if (recording) {
      const askForChats = (): void => own.send('submitChatHistory', { timestamp: Date.now() })
      own.bind('onDataReady', () => {
        askForChats()
        own.send('submitQAList', { timestamp: Date.now() })
      })
      own.bind('onChatHistory', ({ data: { list, more } }) => {
        list.forEach(hearChat)
        if (more) askForChats()
      })
    } else {
      own.bind('onPublicChat', ({ data }) => hearChat(data))
      own.bind('onQA', ({ data }) => hearQuestion(data))
      own.bind('onPause', () => (hasNoVideo.value = true))
      own.bind('onStop', () => {
        hasNoVideo.value = true
        ended()
      })
    }
  }

  let isOver = false
  onBeforeUnmount(() => (isOver = true))

  function submit(command: string, payload: object): Promise<void> {
    return new Promise((resolve) => channel?.send(command, payload, resolve))
  }

  return {
    chats,
    questions,
    isPlaying,
    hasNoVideo,
    hasFailed,
    chatBan: computed(() => banOf(bans.allChat, bans.selfChat)),
    questionBan: computed(() => banOf(bans.allQuestion, bans.selfQuestion)),
    open,
    async sendChat(text) {
      const content = await minGanCi(text)
      await sendInTime(() => submit('submitChat', { content, richtext: content }))
      chats.say({ name: genseeStrings.me, text: content, isOwn: true })
    },
    async sendQuestion(text) {
      const content = await minGanCi(text)
      await sendInTime(() => submit('submitQuestion', { content }))
      showToast(genseeStrings.sendQueRes)
    },
  }
}
