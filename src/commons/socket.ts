import type { ManagerOptions, Socket, SocketOptions } from 'socket.io-client'
import { onScopeDispose, watch } from 'vue'
import { accessToken } from './request'
import { roughly } from './time/wait'
import { whenBackOnline } from './whenBackOnline'

/**
 * A line on which the backend speaks to an open screen, over Socket.IO (`useSocketIo`) or a plain web socket
 * (`useWebSocket`). Call these in the screen's set-up; the line opens with `connect`. It outlives a lost network and
 * ends with the screen or with the session: nobody hears or speaks for a learner who has signed out.
 */
export type Line = {
  /** Opens the line, unless it is open. */
  connect: () => void
  disconnect: () => void
}

type SocketIoAddress = Partial<ManagerOptions & SocketOptions> & {
  /** The host with the namespace behind it. */
  address: string
}

/** `listen` says what the screen wants to hear, before anything can arrive. */
export function useSocketIo(addressOf: () => SocketIoAddress, listen: (socket: Socket) => void): Line {
  const line = useLine(async (end) => {
    const { io } = await import('socket.io-client')
    if (end.aborted) return
    const { address, ...options } = addressOf()
    const socket = io(address, { forceNew: true, ...options })
    listen(socket)
    socket.on('disconnect', () => {
      if (!socket.active) line.disconnect() // The backend's own wish; a lost line comes back by itself.
    })
    end.addEventListener('abort', () => socket.disconnect())
  })
  return line
}

type Talk = {
  /** Each time the line stands, also after it was lost. */
  opened?: () => void
  heard: (text: string) => void
}

/** The backend wants no more: it is done, refuses, or has a reason of its own. Other lines were lost and come back. */
const isMeant = (code: number): boolean => code === 1000 || code === 1008 || code >= 4000
const firstPause = 1000
const longestPause = 30_000

/** Takes an address of the platform as it is: `https` becomes `wss`. */
export function useWebSocket(
  addressOf: () => string,
  { opened, heard }: Talk,
): Line & { send: (text: string) => void } {
  let socket: WebSocket | undefined

  const line = useLine((end) => {
    let pause = firstPause
    let timer: ReturnType<typeof setTimeout> | undefined

    function open(): void {
      drop()
      socket = new WebSocket(addressOf().replace(/^http/, 'ws'))
      socket.onopen = () => {
        pause = firstPause
        opened?.()
      }
      socket.onmessage = ({ data }) => heard(String(data))
      socket.onclose = ({ code }) => {
        if (isMeant(code)) return line.disconnect()
        timer = setTimeout(open, roughly(pause))
        pause = Math.min(pause * 2, longestPause)
      }
    }
    function drop(): void {
      clearTimeout(timer)
      if (socket) socket.onopen = socket.onmessage = socket.onclose = null
      socket?.close()
      socket = undefined
    }

    // The old line may look alive for minutes after the network was away.
    const stopListening = whenBackOnline(open)
    end.addEventListener('abort', () => {
      stopListening()
      drop()
    })
    open()
  })

  return {
    ...line,
    send: (text) => {
      if (socket?.readyState === WebSocket.OPEN) socket.send(text)
    },
  }
}

/** `open` opens the line and closes it when `end` says so. */
function useLine(open: (end: AbortSignal) => void | Promise<void>): Line {
  let current: AbortController | undefined
  let isOver = false

  async function connect(): Promise<void> {
    // Screens often connect when an answer arrives, and may be gone by then.
    if (current || isOver) return
    current = new AbortController()
    const { signal } = current
    try {
      await open(signal)
    } catch (failure) {
      console.warn(failure)
      if (!signal.aborted) disconnect()
    }
  }
  function disconnect(): void {
    current?.abort()
    current = undefined
  }

  watch(accessToken, disconnect, { flush: 'sync' })
  onScopeDispose(() => {
    isOver = true
    disconnect()
  })
  return { connect: () => void connect(), disconnect }
}
