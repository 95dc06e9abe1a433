import type { RoomMember, RoomParams, RtcStatus } from '@/api/live'
import type { Listener } from '@/commons/plugin/shell'
import { coverApp } from './device'
import { askPlatform, enterRoom, showLive, showPlate, tellRoom, told } from './liveRoom'
import { draw, showPage } from './screen'

/** What the app hands over when a room opens: as much of it as this player reads. */
type Start = Record<
  'genseeId' | 'detailUrl' | 'joinUrl' | 'userListUrl' | 'socketUrl' | 'nickName' | 'uid' | 'isLecturer',
  string
>

/** From the messaging service: somebody's words, or whom an administrator has muted. */
type Message = {
  from: string
  time: number
  content: { name?: string; contentText?: string; extra?: 'ban' | 'remove'; message?: string }
}

/** The broadcast that is open. */
let genseeId = ''
/** Gives the words to everybody in the room. Without a line nobody hears them, nor does the app. */
let say = (_text: unknown, _name: unknown): void => undefined

/** The native room of RTC broadcasts. */
export const rtcRoom = {
  async enter([record]: unknown[], done: Listener): Promise<void> {
    const start = JSON.parse(String(record)) as Start
    genseeId = start.genseeId
    const end = enterRoom(done)
    const showNow = (): ReturnType<typeof showLive> =>
      showLive(start.detailUrl + encodeURIComponent(start.genseeId), end)
    const live = await showNow()
    // Whoever holds the broadcast goes in before it begins.
    const isOpen = live?.status === 2 || (live?.status === 1 && start.isLecturer === 'true')
    if (!isOpen) return

    let lines = new AbortController()
    const cut = (): void => lines.abort()
    const join = (): void => {
      cut()
      const { signal } = (lines = new AbortController())
      joinRoom(start, live.webCastId!, showNow, signal).catch(
        (failure: unknown) => signal.aborted || console.warn(failure),
      )
    }
    join()
    // A phone cuts its lines while the app is put aside, and nobody repeats what was said meanwhile.
    for (const event of ['pause', 'offline']) document.addEventListener(event, cut, { signal: end })
    for (const event of ['resume', 'online']) document.addEventListener(event, join, { signal: end })
    end.addEventListener('abort', cut)
  },
  chat: ([text, name]: unknown[]): void => say(text, name),
  /** The phone's own page, from which a broadcast is held. */
  hold(): void {
    const button = (textContent: string, status: RtcStatus): HTMLButtonElement => {
      const body = JSON.stringify({ id: genseeId, status })
      const headers = { 'content-type': 'application/json' }
      const onclick = (): unknown =>
        fetch('/demo-backend/commands/liveStatus', { method: 'POST', headers, body })
      return draw('button', { type: 'button', textContent, onclick })
    }
    const actions = draw('nav', {}, button('Go on air', 3), button('Pause', 4), button('End', 5))
    showPage('Your broadcast', draw('div', { className: 'document' }, actions), coverApp())
  },
}

/** Asks how things stand in the room, and hears from then on what changes, until `end`. */
async function joinRoom(
  start: Start,
  castId: string,
  showNow: () => unknown,
  end: AbortSignal,
): Promise<void> {
  const body = new URLSearchParams({ userId: start.uid, nickname: start.nickName })
  const address = `${start.joinUrl}join_${encodeURIComponent(castId)}`
  const room = await askPlatform<RoomParams>(address, end, body)
  const { io } = await import('socket.io-client')
  if (end.aborted) return
  const { userId, liveId, chatroomId } = room
  const { origin } = new URL(start.socketUrl)

  /* The platform tells how the broadcast stands. */

  const showPicture = (): void =>
    showPlate(room.status === 4 ? 'Paused' : room.isOpenCamera === 1 ? 'The camera is off' : 'Live broadcast')
  showPicture()
  const query = { userId, chatRoomId: liveId }
  const line = io(origin, { path: '/ws/live/socket.io', forceNew: true, query })
  const isOnAir = (): boolean => room.status === 3 || room.status === 4
  line.on('statusChange', ({ status }: Pick<RoomParams, 'status'>) => {
    const wasOnAir = isOnAir()
    room.status = status
    showPicture()
    // For the app, a pause is still on air.
    if (!wasOnAir || !isOnAir()) showNow()
  })
  line.on('camera', ({ isOpenCamera }: Pick<RoomParams, 'isOpenCamera'>) => {
    room.isOpenCamera = isOpenCamera
    showPicture()
  })

  /* The messaging service tells what people say, and who may. */

  const token = encodeURIComponent(room.rongcloudToken)
  const talk = new WebSocket(`${origin.replace('http', 'ws')}/app/vendors/talk?token=${token}`)
  const ban = { isGlobal: room.bannedTalk === 1, isBanned: room.userBanned === 1 }

  async function hearBan({ extra, message = '' }: Message['content']): Promise<void> {
    const isBan = extra === 'ban'
    const { userId: muted } = JSON.parse(message) as { userId?: string }
    if (!muted) ban.isGlobal = isBan
    if (muted === userId) ban.isBanned = isBan
    tellRoom(told.ban, ban)
    const notice = isBan ? 'NotTalk' : 'OpenTalk'
    if (!muted) return tellRoom(told.chat, { type: `all${notice}` })
    if (muted === userId) return tellRoom(told.chat, { type: isBan ? 'notTalk' : 'openTalk' })
    const address = start.userListUrl + encodeURIComponent(liveId)
    const members = await askPlatform<RoomMember[]>(address, end).catch(() => [])
    const name = members.find((member) => member.userId === muted)?.nickname
    if (name) tellRoom(told.chat, { type: `other${notice}`, name })
  }
  const hearWords = ({ from, time, content }: Message): void =>
    tellRoom(told.chat, { type: 'default', content, senderUserId: from, sentTime: time })

  talk.onmessage = ({ data }) => {
    const message = JSON.parse(String(data)) as Message
    if (message.content?.extra) void hearBan(message.content)
    else if (message.content) hearWords(message)
    else {
      // The service knows who it is.
      talk.send(JSON.stringify({ room: chatroomId }))
      tellRoom(told.joined, { ...room, userAdministrator: start.isLecturer === 'true' ? 1 : 0 })
    }
  }
  say = (text, name) => {
    if (talk.readyState !== WebSocket.OPEN) return
    const content = { contentText: String(text), name: String(name) }
    talk.send(JSON.stringify({ room: chatroomId, objectName: 's:person', content }))
    hearWords({ from: userId, time: Date.now(), content })
  }

  end.addEventListener('abort', () => {
    line.disconnect()
    talk.onmessage = null
    talk.close()
  })
}
