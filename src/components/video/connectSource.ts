/**
 * Gives an element its file; the returned function takes it away again, and loading stops. Streams need help where
 * the web view can't play them.
 */
export function connectSource(media: HTMLMediaElement, address: string, failed: () => void): () => void {
  if (/\.m3u8($|\?)/.test(address) && !media.canPlayType('application/vnd.apple.mpegurl')) {
    return connectStream(media, address, failed)
  }
  media.src = address
  return () => {
    media.removeAttribute('src')
    media.load()
  }
}

function connectStream(media: HTMLMediaElement, address: string, failed: () => void): () => void {
  let disconnect = (): void => undefined
  let isWanted = true
  import('hls.js/light').then(({ default: Hls }) => {
    if (!isWanted) return
    const stream = new Hls()
    disconnect = () => stream.destroy()
    stream.on(Hls.Events.ERROR, (_event, { fatal }) => fatal && failed())
    stream.loadSource(address)
    stream.attachMedia(media)
  }, failed)
  return () => {
    isWanted = false
    disconnect()
  }
}
