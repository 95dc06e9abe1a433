import type { GenseeRecord } from '@/api/live'
import type { Listener } from '@/commons/plugin/shell'
import { device } from './device'
import { draw, screen } from './screen'

/** Events of the live rooms, by the numbers under which the app knows them. */
export const told = { message: 0, live: 1, chat: 3, question: 4, joined: 4, ban: 5, questionState: 8 }

let stage: HTMLElement | undefined
let files: HTMLElement | undefined
let listener: Listener = () => undefined
/** Who the learner is in the room. */
let viewer = { id: '', name: '' }

/** Of the visit to the room that is open. */
let visit = new AbortController()

/** The native room of Gensee broadcasts. The picture is a plate; what the learner says comes back as the room's message. */
export const liveRoom = {
  /** A broadcast, or with "vod" at the end a recording. */
  async enterGensee(values: unknown[], done: Listener): Promise<void> {
    if (values[4] === 'vod') return replay(String(values[0]))
    const [, detail, , id, , name] = values as string[]
    viewer = { id: String(values[12]), name: name ?? '' }
    await showLive(`${detail}${encodeURIComponent(id!)}`, enterRoom(done))
  },
  leave(): void {
    visit.abort()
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

/** Ends the visit before. What belongs to this one goes with the signal. */
export function enterRoom(done: Listener): AbortSignal {
  liveRoom.leave()
  visit = new AbortController()
  listener = done
  const plate = (text: string): HTMLElement => draw('div', { className: 'live', textContent: text })
  stage = draw('div', { className: 'stage room' }, plate('Live broadcast'))
  files = draw('div', { className: 'stage room files', hidden: true }, plate("The lecturer's files"))
  screen().append(stage, files)
  return visit.signal
}

/** What stands in the place of the picture. */
export function showPlate(text: string): void {
  stage!.firstElementChild!.textContent = text
}

/** Undefined where the platform refuses the broadcast, of which the player then tells. */
export async function showLive(address: string, end: AbortSignal): Promise<GenseeRecord | undefined> {
  const live = await askPlatform<GenseeRecord>(address, end).catch(() => undefined)
  if (end.aborted) return
  if (!live) return void tellRoom(told.message, '直播信息获取失败，请稍后重试')
  // What runs on another site has no picture here, nor has what isn't on air.
  if (stage) stage.hidden = live.liveType === 2 || live.status !== 2
  tellRoom(told.live, live)
  return live
}

/** The phone knows the session, too. */
export async function askPlatform<Answer>(
  address: string,
  signal: AbortSignal,
  body?: URLSearchParams,
): Promise<Answer> {
  const [, authorization = ''] = /=(.*)/.exec(localStorage.getItem('save_cookie') ?? '') ?? []
  const method = body ? 'POST' : 'GET'
  const answer = await fetch(address, { method, body, signal, headers: { authorization } })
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
