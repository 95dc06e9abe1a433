import { loadVendor } from '@/commons/address/vendorScript'

/** What an edition's whiteboard script brings as `liveWhiteboard`. */
type Whiteboard = {
  joinRoom: (room: { uuid: string; roomToken: string }) => Promise<{
    setZoomScale: (scale: number) => void
    disableOperations: (isDisabled: boolean) => void
    bindHtmlElement: (element: HTMLElement) => void
  }>
}

const wholeBoard = 10

/** Shows the lecturer's whiteboard in an element, to be read only. */
export async function showWhiteboard(element: HTMLElement, uuid: string, roomToken: string): Promise<void> {
  const board = await loadVendor<Whiteboard>(import.meta.env.VITE_WHITEBOARD, 'liveWhiteboard')
  const room = await board.joinRoom({ uuid, roomToken })
  room.setZoomScale(wholeBoard)
  room.disableOperations(true)
  room.bindHtmlElement(element)
}
