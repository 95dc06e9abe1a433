import type { RoomParams, RtcStatus } from '@/api/live'
import { settings } from '@/commons/settings'
import { useSocketIo, type Line } from '@/commons/socket'

/**
 * What the platform tells an open RTC room: how the broadcast stands, and whether its camera is on. Nobody repeats what
 * was told while the line was lost: `back` tells that it stands again.
 */
export function useRtcLine(
  roomOf: () => Pick<RoomParams, 'userId' | 'liveId'>,
  hear: { status: (status: RtcStatus) => void; camera: (isOpenCamera: number) => void; back: () => void },
): Line {
  return useSocketIo(
    () => {
      const { userId, liveId: chatRoomId } = roomOf()
      return {
        address: settings().global.hostName,
        path: '/ws/live/socket.io',
        transports: ['websocket', 'polling'],
        // Some firms' networks refuse web sockets.
        tryAllTransports: true,
        query: { userId, chatRoomId },
        reconnectionDelayMax: 3000,
      }
    },
    (socket) => {
      let wasOpen = false
      socket.on('connect', () => {
        if (wasOpen) hear.back()
        wasOpen = true
      })
      socket.on('statusChange', ({ status }: { status: RtcStatus }) => hear.status(status))
      socket.on('camera', ({ isOpenCamera }: { isOpenCamera: number }) => hear.camera(isOpenCamera))
      socket.io.on('ping', () => socket.emit('heartbeat', { liveId: roomOf().liveId }))
    },
  )
}
