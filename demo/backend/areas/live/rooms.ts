import { randomUUID } from 'node:crypto'
import type { RtcStatus } from '@/api/live'
import type { WebSocket } from 'ws'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { oneOf } from '../../lists.ts'
import { minute } from '../../time.ts'
import { createBroadcasts, statusOf, type Broadcast } from './broadcasts.ts'

export type LiveRoom = {
  broadcast: Broadcast
  /** In the live service. */
  castId: string
  status: () => RtcStatus
  /** Its lecturer begins, pauses, ends or withdraws it, whatever the clock says. Without a status, the clock counts. */
  tell: (status?: RtcStatus) => void
  /** When the camera sent its last piece. */
  stoppedAt?: number
  isCameraOff: boolean
  isMuted: boolean
  /** Who may not write, by their id in the room. */
  muted: Set<string>
  /** Who has joined, by their id in the room. */
  names: Map<string, string>
}

/** Its lecturer decides how it stands, not the clock: 1 announced, 2 on air, 3 over. */
export type ListedBroadcast = Broadcast & { endTime: number; status: 1 | 2 | 3 }

export type LiveRooms = {
  /** As lists have them: without those that were withdrawn. */
  listed: () => ListedBroadcast[]
  find: (id: string) => LiveRoom
  /** Undefined where nothing of that id was ever broadcast. */
  broadcastOf: (id: string) => Broadcast | undefined
  /** By the id in the live service, with "join_" before it or without. */
  findCast: (castId: string) => LiveRoom | undefined
  /** Who a member is in a room, and who a token of the messaging service speaks for. */
  uidOf: (member: DemoMember) => string
  tokenFor: (uid: string) => string
}

/** A room's status as the platform's lists have it: 0 not published, 1 to come, 2 on air, 3 over, 4 withdrawn. */
export const platformStatus = [0, 1, 4, 2, 2, 3] as const

/** Who joins is told the last things that were said, as many as they want. */
type Join = { count?: number }
const mostRecent = 50

type Said = { id?: string; room: string; from: string; content: Record<string, unknown>; objectName: string }

/**
 * What goes on in the rooms. A test has one of its own: "live-windows+anything" is a broadcast like "live-windows" that
 * nobody else watches.
 */
export function createLiveRooms({ of, sockets, commands, company }: Demo): LiveRooms {
  const broadcasts = of(createBroadcasts)
  const rooms = new Map<string, LiveRoom>()
  const ids = new Map<string, string>()

  function find(id: string): LiveRoom {
    const known = rooms.get(id)
    if (known) return known
    const listed = oneOf(broadcasts, id.split('+')[0])
    const broadcast = id === listed.id ? listed : { ...listed, id }
    let told: RtcStatus | undefined
    const room: LiveRoom = {
      broadcast,
      castId: `cast-${id}`,
      status: () => told ?? ([0, 1, 3, 5, 2] as const)[statusOf(broadcast)],
      isCameraOff: false,
      isMuted: false,
      muted: new Set(),
      names: new Map(),
      tell: (status) => {
        told = status
        room.stoppedAt = status === 3 ? undefined : Date.now()
      },
    }
    rooms.set(id, room)
    return room
  }
  const isKnown = (id: string): boolean => broadcasts.some((broadcast) => broadcast.id === id.split('+')[0])
  const findCast = (castId: string): LiveRoom | undefined => {
    const id = /^(?:join_)?cast-(.+)$/.exec(castId)?.[1]
    return id && isKnown(id) ? find(id) : undefined
  }

  /* The platform's own line to the room */

  const line = sockets.namespace('/ws/live/socket.io', '/')
  line.on('connection', async (socket) => {
    const { chatRoomId } = socket.handshake.query
    await socket.join(String(chatRoomId))
    line.to(String(chatRoomId)).emit('join', {})
    socket.on('disconnect', () => line.to(String(chatRoomId)).emit('leave', {}))
  })

  /* The messaging service: whoever has joined a chat room hears what others say there. */

  const talkers = new Map<WebSocket, { uid: string; room: string }>()
  let messages = 0
  const recent = new Map<string, string[]>()

  function pass(said: Said, sender?: WebSocket): void {
    const text = JSON.stringify({ id: `message-${++messages}`, ...said, time: Date.now() })
    recent.set(said.room, [...(recent.get(said.room) ?? []).slice(1 - mostRecent), text])
    for (const [socket, { room }] of talkers) if (room === said.room && socket !== sender) socket.send(text)
  }
  sockets.plain('/app/vendors/talk').on('connection', (socket, request) => {
    const uid = ids.get(new URL(request.url!, 'http://demo').searchParams.get('token') ?? '')
    if (!uid) return socket.close(4001)
    talkers.set(socket, { uid, room: '' })
    socket.send('{}')
    socket.on('close', () => talkers.delete(socket))
    socket.on('message', (text) => {
      const { id, room = '', content, objectName, count } = JSON.parse(String(text)) as Partial<Said> & Join
      if (!content) {
        talkers.set(socket, { uid, room })
        const last = count ? recent.get(room)?.slice(-count) : undefined
        last?.forEach((said) => socket.send(said))
        // Viewers talk. Who may do so, the platform alone tells the room.
      } else if (!content.extra) pass({ id, room, from: uid, content, objectName: objectName ?? '' }, socket)
    })
  })

  /* What lecturers and administrators do */

  commands.set('liveStatus', {
    says: 'Broadcast goes on air (3), pauses (4) or ends (5)',
    asks: { id: 'live-windows', status: '4' },
    does: ({ id, status }) => {
      const room = find(id!)
      room.tell(Number(status) as RtcStatus)
      line.to(room.castId).emit('statusChange', { status: Number(status) })
    },
  })
  commands.set('liveCamera', {
    says: "Lecturer's camera off (1) or on (0)",
    asks: { id: 'live-windows', isOpenCamera: '1' },
    does: ({ id, isOpenCamera }) => {
      const room = find(id!)
      room.isCameraOff = isOpenCamera === '1'
      line.to(room.castId).emit('camera', { isOpenCamera: Number(isOpenCamera) })
    },
  })
  commands.set('liveSay', {
    says: 'The lecturer says something in a broadcast, as often as wanted',
    asks: { id: 'live-windows', text: '大家好！', times: '1' },
    does: ({ id, text, times }) => {
      for (let time = 1; time <= Number(times); time++) {
        const contentText = Number(times) > 1 ? `${text} ${time}` : text
        pass({
          room: `chat-${find(id!).castId}`,
          from: 'lecturer',
          objectName: 's:person',
          content: { name: '沈佳怡', contentText },
        })
      }
    },
  })
  commands.set('liveMute', {
    says: 'In a broadcast, mute (ban) or unmute (remove) a person by account or, of a visitor, name; without: everybody',
    asks: { id: 'live-windows', account: '', extra: 'ban' },
    does: ({ id, account = '', extra }) => {
      const room = find(id!)
      const member = company.findMember(account)
      const visitor = [...room.names].find(([, name]) => name === account)
      const userId = member ? uidOf(member) : visitor?.[0]
      const isBan = extra === 'ban'
      if (!userId) room.isMuted = isBan
      else if (isBan) room.muted.add(userId)
      else room.muted.delete(userId)
      const message = JSON.stringify({ userId, status: isBan ? 1 : 0 })
      pass({
        room: `chat-${room.castId}`,
        from: 'admin',
        objectName: 'RC:InfoNtf',
        content: { extra, message },
      })
    },
  })

  const uidOf = (member: DemoMember): string => `room-${member.id}`
  return {
    listed: () =>
      broadcasts.flatMap((broadcast) => {
        const room = find(broadcast.id)
        const status = platformStatus[room.status()]
        if (status === 0 || status === 4) return []
        const [now, planned] = [Date.now(), broadcast.startTime + broadcast.estimateDuration * minute]
        const startTime = status === 1 ? broadcast.startTime : Math.min(broadcast.startTime, now)
        const endTime = status === 3 ? Math.min(planned, room.stoppedAt ?? now) : Math.max(planned, now)
        return { ...broadcast, startTime, endTime, status }
      }),
    find,
    findCast,
    broadcastOf: (id) => (isKnown(id) ? find(id).broadcast : undefined),
    uidOf,
    tokenFor: (uid) => {
      const token = randomUUID()
      ids.set(token, uid)
      return token
    },
  }
}
