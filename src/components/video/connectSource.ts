import type { HlsConfig } from 'hls.js'

/** A broadcast that runs now: a viewer who falls behind catches up, and what has been seen doesn't stay on the phone. */
export const asLive: Partial<HlsConfig> = {
  liveSyncDurationCount: 3,
  liveMaxLatencyDurationCount: 8,
  capLevelToPlayerSize: true,
  backBufferLength: 30,
}

/**
 * Gives an element its file; the returned function takes it away again, and loading stops. Streams play with the help of a
 * library wherever help can be had: Chrome and Edge say that they can do it alone, and lose picture or sound. Safari can,
 * but falls behind in a broadcast, which has `settings`.
 */
export function connectSource(
  media: HTMLMediaElement,
  address: string,
  failed: () => void,
  settings?: Partial<HlsConfig>,
): () => void {
  const isStream = /\.m3u8($|\?)/.test(address)
  const needsHelp = settings || !/^Apple/.test(navigator.vendor)
  if (isStream && needsHelp && window.MediaSource) return connectStream(media, address, failed, settings)
  return connectFile(media, address)
}

function connectFile(media: HTMLMediaElement, address: string): () => void {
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
    // Another platform may not let the library read its film, or keep the sound apart, of which the library knows nothing.
    const canPlayAlone = !settings && !!media.canPlayType('application/vnd.apple.mpegurl')
    const playAlone = (): void => {
      disconnect()
      disconnect = connectFile(media, address)
    }
    stream.on(Hls.Events.MANIFEST_PARSED, (_event, { audioTracks }) => {
      if (canPlayAlone && audioTracks.some(({ url }) => url)) playAlone()
    })
    stream.on(Hls.Events.ERROR, (_event, { fatal }) => {
      const hasPicture = media.readyState >= media.HAVE_CURRENT_DATA
      if (fatal && canPlayAlone && !hasPicture) playAlone()
      else if (fatal) failed()
    })
    stream.loadSource(address)
    stream.attachMedia(media)
  }, failed)
  return () => {
    isWanted = false
    disconnect()
  }
}
