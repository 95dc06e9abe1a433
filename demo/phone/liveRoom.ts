import type { Listener } from '@/commons/plugin/shell'
import { draw, screen } from './screen'

const chatMessage = 3

let stage: HTMLElement | undefined
let listener: Listener = () => undefined

/** The native live rooms. The picture is a plate; what the learner says comes back as the room's message. */
export const liveRoom = {
  enter(_params: unknown[], done: Listener): void {
    liveRoom.leave()
    listener = done
    stage = draw(
      'div',
      { className: 'stage' },
      draw('div', { className: 'live', textContent: 'Live broadcast' }),
    )
    screen().append(stage)
  },
  leave(): void {
    stage?.remove()
    stage = undefined
  },
  chatOnAndroid([text, userId]: unknown[]): void {
    tellRoom(chatMessage, { userInfo: { name: 'Me', id: userId }, chatMsg: text })
  },
  chatOnIos([text, userId]: unknown[]): void {
    const message = { senderName: 'Me', content: text, senderUserID: userId }
    tellRoom(chatMessage, { ...message, sendTime: Date.now(), sendSuc: '1' })
  },
  chat([text, name]: unknown[]): void {
    const content = { contentText: text, name }
    tellRoom(chatMessage, { type: 'default', content, senderUserId: 'me', sentTime: Date.now() })
  },
}

/** Tells the app an event of the live room. */
export function tellRoom(code: number, data: unknown = ''): void {
  listener(JSON.stringify({ code, data }))
}
