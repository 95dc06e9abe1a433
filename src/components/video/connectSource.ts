import type { HlsConfig } from 'hls.js'

/** A broadcast that runs now: a viewer who falls behind catches up, and what has been seen doesn't stay on the phone. */
export const asLive: Partial<HlsConfig> = {
  liveSyncDurationCount: 3,
  liveMaxLatencyDurationCount: 8,
  capLevelToPlayerSize: true,
  backBufferLength: 30,
}

/**
 * Gives an element its file; the returned function takes it away again, and loading stops. Streams need help where
 * the web view can't play them; a broadcast with `settings` has it wherever help can be had.
 */
export function connectSource(
  media: HTMLMediaElement,
  address: string,
  failed: () => void,
  settings?: Partial<HlsConfig>,
): () => void {
  const needsHelp = (): unknown =>
    !media.canPlayType('application/vnd.apple.mpegurl') || (settings && window.MediaSource)
  if (/\.m3u8($|\?)/.test(address) && needsHelp()) return connectStream(media, address, failed, settings)
  media.src = address
  return () => {
    media.removeAttribute('src')
    media.load()
  }
}

/** Fetches what a broadcast needs to play, while its address is still on the way. */
export function prepareStream(): void {
  if (window.MediaSource) import('hls.js/light').catch(() => undefined)
}

function connectStream(
  media: HTMLMediaElement,
  address: string,
  failed: () => void,
  settings?: Partial<HlsConfig>,
): () => void {
  let disconnect = (): void => undefined
  let isWanted = true
  import('hls.js/light').then(({ default: Hls }) => {
    if (!isWanted) return
    const stream = new Hls(settings)
    // Paused, or before a first tap, a broadcast would go on loading as if it played. While there is nothing to play, a
    // pause only tells that the stream before this one was taken away.
    const follow = (): void => {
      if (!media.paused) stream.resumeBuffering()
      else if (media.readyState) stream.pauseBuffering()
    }
    const events = settings ? ['pause', 'canplay', 'play'] : []
    for (const event of events) media.addEventListener(event, follow)
    disconnect = () => {
      for (const event of events) media.removeEventListener(event, follow)
      stream.destroy()
    }
    stream.on(Hls.Events.ERROR, (_event, { fatal }) => fatal && failed())
    stream.loadSource(address)
    stream.attachMedia(media)
  }, failed)
  return () => {
    isWanted = false
    disconnect()
  }
}
