import type { GenseeRecord, RoomParams } from '@/api/live'
import type { Listener } from '@/commons/plugin/shell'
import { device } from './device'
import { draw, screen } from './screen'

/** Events of the live rooms, by the numbers under which the app knows them. */
const told = { message: 0, live: 1, chat: 3, question: 4, joined: 4, questionState: 8 }

let stage: HTMLElement | undefined
let files: HTMLElement | undefined
let listener: Listener = () => undefined
/** Who the learner is in the room. */
let viewer = { id: '', name: '' }

/** What the app hands over when an RTC room opens: as much of it as this player reads. */
type Start = { genseeId: string; detailUrl: string; joinUrl: string; nickName: string; uid: string }

/** The native live rooms. The picture is a plate; what the learner says comes back as the room's message. */
export const liveRoom = {
  /** A broadcast, or with "vod" at the end a recording. */
  async enterGensee(values: unknown[], done: Listener): Promise<void> {
    if (values[4] === 'vod') return replay(String(values[0]))
    const [, detail, , id, , name] = values as string[]
    viewer = { id: String(values[12]), name: name ?? '' }
    enter(done)
    await showLive(`${detail}${encodeURIComponent(id!)}`)
  },
  async enterRtc([record]: unknown[], done: Listener): Promise<void> {
    const { genseeId, detailUrl, joinUrl, nickName, uid } = JSON.parse(String(record)) as Start
    viewer = { id: uid, name: nickName }
    enter(done)
    const live = await showLive(detailUrl + encodeURIComponent(genseeId))
    if (live?.status !== 2) return
    const body = new URLSearchParams({ userId: uid, nickname: nickName })
    const room = await ask<RoomParams>(`${joinUrl}join_${encodeURIComponent(live.webCastId!)}`, body)
    tellRoom(told.joined, { ...room, userAdministrator: 0 })
  },
  leave(): void {
    listener = () => undefined
    stage?.remove()
    files?.remove()
    stage = files = undefined
  },
  chatInGensee([text]: unknown[]): void {
    sayInGensee(viewer.name, String(text), '1')
  },
  ask([text]: unknown[]): void {
    const question = { id: `question-${Date.now()}`, text: String(text) }
    tellQuestion(question)
    setTimeout(() => tellQuestion(question, '好问题，五分钟后就讲到。'), 1500)
  },
  chatInRtc([text, name]: unknown[]): void {
    const content = { contentText: text, name }
    tellRoom(told.chat, { type: 'default', content, senderUserId: viewer.id, sentTime: Date.now() })
  },
  showPicture(isShown: boolean): void {
    if (stage) stage.hidden = !isShown
  },
  /** The lecturer's files lie over the page, below the picture. */
  showFiles(isShown: unknown): void {
    if (files) files.hidden = !isShown
  },
}

/** Tells the app an event of the live room. */
export function tellRoom(code: number, data: unknown = ''): void {
  listener(JSON.stringify({ code, data }))
}

function enter(done: Listener): void {
  liveRoom.leave()
  listener = done
  const plate = (text: string): HTMLElement => draw('div', { className: 'live', textContent: text })
  stage = draw('div', { className: 'stage room' }, plate('Live broadcast'))
  files = draw('div', { className: 'stage room files', hidden: true }, plate("The lecturer's files"))
  screen().append(stage, files)
}

/** Undefined where the platform refuses the broadcast, of which the player then tells. */
async function showLive(address: string): Promise<GenseeRecord | undefined> {
  const live = await ask<GenseeRecord>(address).catch(() => undefined)
  if (!live) return void tellRoom(told.message, '直播信息获取失败，请稍后重试')
  // What runs on another site has no picture here, nor has what isn't on air.
  if (stage) stage.hidden = live.liveType === 2 || live.status !== 2
  tellRoom(told.live, live)
  return live
}

/** The phone knows the session, too. */
async function ask<Answer>(address: string, body?: URLSearchParams): Promise<Answer> {
  const [, authorization = ''] = /=(.*)/.exec(localStorage.getItem('save_cookie') ?? '') ?? []
  const answer = await fetch(address, { method: body ? 'POST' : 'GET', body, headers: { authorization } })
  if (!answer.ok) throw new Error(`The platform answers with ${answer.status}.`)
  return (await answer.json()) as Answer
}

function replay(recording: string): void {
  if (stage) stage.hidden = false
  sayInGensee('周启明', `欢迎回看：${recording}`)
  sayInGensee('李雪', '讲得真清楚')
}

const seconds = (): number => Math.floor(Date.now() / 1000)

function sayInGensee(name: string, text: string, sendSuc?: string): void {
  const id = name === viewer.name ? viewer.id : name
  tellRoom(
    told.chat,
    device.platform === 'android'
      ? { userInfo: { name, id }, chatMsg: text }
      : { senderName: name, senderUserID: id, content: text, sendTime: seconds(), sendSuc },
  )
}

function tellQuestion({ id, text }: { id: string; text: string }, answer = ''): void {
  const [time, lecturer] = [seconds(), '周启明']
  if (device.platform === 'ios') {
    const asked = {
      questionId: id,
      isCanceled: 0,
      isQuestion: answer ? 0 : 1,
      ownerName: viewer.name,
      qContent: text,
    }
    return tellRoom(told.question, {
      question: { ...asked, time, resName: lecturer, rContent: answer, sendSuc: answer ? '' : '1' },
    })
  }
  tellRoom(told.question, {
    strQuestionId: id,
    strQuestionOwnerName: viewer.name,
    strQuestionContent: text,
    dwQuestionTime: time,
    dwAnswerTime: answer ? time : '0',
    strAnswerOwnerName: lecturer,
    strAnswerContent: answer,
  })
  tellRoom(told.questionState, { id, state: '0' })
}
