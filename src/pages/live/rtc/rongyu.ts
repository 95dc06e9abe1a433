import { LatestAnswer } from '@/commons/lists/latestAnswer'
import { loadVendor } from '@/commons/address/vendorScript'

/*
 * The chat of a live room, on the messaging service. One room is open at a time.
 */

/** As the service delivers it: what people say, and what administrators do. */
export type RoomMessage = {
  objectName?: string
  senderUserId: string
  sentTime: number
  messageUId?: string
  content: {
    name?: string
    contentText?: string
    /** Some clients wrap what they say. */
    message?: string | { content?: { name?: string; contentText?: string } }
    /** "ban": somebody is muted; "remove": no longer. `message` tells who, as JSON text. */
    extra?: string
  }
}

/** What the app uses of the service's script. */
export type Sdk = {
  ConnectionStatus: { CONNECTED: number }
  ConversationType: { CHATROOM: number }
  ErrorCode: Partial<Record<string, number>>
  MessageTag: new (isCounted: boolean, isStored: boolean) => object
  RongIMClient: {
    RegisterMessage: Record<string, new (content: object) => object>
    init: (appKey: string) => void
    setConnectionStatusListener: (listener: { onChanged: (status: number) => void }) => void
    setOnReceiveMessageListener: (listener: { onReceived: (message: RoomMessage) => void }) => void
    connect: (
      token: string,
      answer: {
        onSuccess: (userId: string) => void
        onTokenIncorrect: () => void
        onError: (code: number) => void
      },
    ) => void
    registerMessageType: (name: string, objectName: string, tag: object, properties: string[]) => void
    getInstance: () => {
      joinChatRoom: (id: string, count: number, answer: Answer) => void
      quitChatRoom: (id: string, answer: Answer) => void
      sendMessage: (conversation: number, id: string, message: object, answer: Answer) => void
    }
  }
}
type Answer = { onSuccess: (message?: unknown) => void; onError: (code: number) => void }

let sdk: Sdk | undefined
let isConnected = false
/** The line was lost, or could not be had. */
let tellLoss = (): void => undefined
const rooms = new LatestAnswer()

/** Loads the service's script anew, for it serves one room, and hands over every message that comes in. */
export async function init(
  onMessage: (message: RoomMessage) => void,
  onLoss: () => void = () => undefined,
): Promise<void> {
  isConnected = false
  const isLatest = rooms.ask()
  const own = await loadVendor<Sdk>(import.meta.env.VITE_MESSAGING, 'RongIMLib', true)
  // The learner has left this room meanwhile, or is in another one.
  if (!isLatest()) return
  tellLoss = onLoss
  sdk = own
  own.RongIMClient.init(import.meta.env.VITE_MESSAGING_KEY)
  own.RongIMClient.setConnectionStatusListener({
    onChanged: (status) => {
      if (sdk !== own) return
      const wasConnected = isConnected
      isConnected = status === own.ConnectionStatus.CONNECTED
      if (wasConnected && !isConnected) tellLoss()
    },
  })
  own.RongIMClient.setOnReceiveMessageListener({
    onReceived: (message) => {
      if (sdk === own) onMessage(message)
    },
  })
  const tag = new own.MessageTag(true, true)
  own.RongIMClient.registerMessageType('PersonMessage', 's:person', tag, ['name', 'contentText'])
}

/**
 * Joins the chat room, and hears the last `count` messages again; nothing happens while the line stands. `onConnected`
 * hears of it before the room is joined.
 */
export function connect(token: string, chatRoomId: string, count: number, onConnected: () => void): void {
  const own = sdk
  if (!own || isConnected) return
  own.RongIMClient.connect(token, {
    onSuccess: () => {
      if (sdk !== own) return
      isConnected = true
      onConnected()
      own.RongIMClient.getInstance().joinChatRoom(chatRoomId, count, {
        onSuccess: () => undefined,
        onError: (code) => console.warn(`The chat room can't be joined: ${code}`),
      })
    },
    onTokenIncorrect: () => console.warn('token无效'),
    onError: (code) => {
      console.warn(connectionErrors[nameOf(own, code)] ?? '')
      if (sdk === own) tellLoss()
    },
  })
}

const connectionErrors: Partial<Record<string, string>> = {
  TIMEOUT: '超时',
  UNACCEPTABLE_PAROTOCOL_VERSION: '不可接受的协议版本',
  IDENTIFIER_REJECTED: 'appkey不正确',
  SERVER_UNAVAILABLE: '服务器不可用',
}

const sendErrors: Partial<Record<string, string>> = {
  TIMEOUT: '超时',
  UNKNOWN_ERROR: '未知错误',
  REJECTED_BY_BLACKLIST: '在黑名单中，无法向对方发送消息',
  NOT_IN_DISCUSSION: '不在讨论组中',
  NOT_IN_GROUP: '不在群组中',
  NOT_IN_CHATROOM: '不在聊天室中',
}

const nameOf = (own: Sdk, code: number): string =>
  Object.keys(own.ErrorCode).find((name) => own.ErrorCode[name] === code) ?? ''

/** Resolves with the message as the service has taken it. */
export function sendRoomText(text: string, senderName: string, chatRoomId: string): Promise<RoomMessage> {
  const own = sdk
  if (!own) return Promise.reject(new Error(sendErrors.NOT_IN_CHATROOM))
  const { RongIMClient, ConversationType } = own
  const message = new RongIMClient.RegisterMessage.PersonMessage!({ name: senderName, contentText: text })
  return new Promise((resolve, reject) => {
    RongIMClient.getInstance().sendMessage(ConversationType.CHATROOM, chatRoomId, message, {
      onSuccess: (sent) => resolve(sent as RoomMessage),
      onError: (code) => reject(new Error(sendErrors[nameOf(own, code)] ?? 'x')),
    })
  })
}

export function exitRoom(chatRoomId: string): void {
  rooms.void()
  const answered = (): void => undefined
  sdk?.RongIMClient.getInstance().quitChatRoom(chatRoomId, { onSuccess: answered, onError: answered })
  sdk = undefined
}
