import type { Listener } from '@/commons/plugin/shell'
import { openedByPhone } from './files'
import { ask, draw, screen } from './screen'

/** Events of the native player, by the number under which the app knows them. */
const told = {
  ready: 16,
  paused: 17,
  playing: 18,
  ended: 19,
  loaded: 20,
  timeUpdate: 21,
  /** Length and position in seconds, joined by "&". */
  position: 22,
  fullScreen: 23,
  back: 25,
  toAudio: 32,
  /** "0": the learner is still there and goes on. */
  idlePrompt: 36,
}

/** What the app hands over when a video begins: as much of it as this player reads. What it isn't told, it doesn't do. */
type Start = {
  /** The page begins with the film. On all others it lies below the header, as a live room does. */
  routeFlag?: boolean
  options: {
    sources?: { src: string }[]
    imgCover?: string
    autoplay?: boolean
    controls?: boolean
    playsinline?: boolean
    muted?: boolean
  }
}

let stage: HTMLElement | undefined
let upright = ''
let video: HTMLVideoElement | undefined
let listener: Listener = () => undefined

/** The phone's own player, drawn over the page. */
export const player = {
  startup(params: unknown[], done: Listener, failed: Listener): void {
    player.release()
    const { options, routeFlag } = JSON.parse(String(params[0])) as Start
    const source = openedByPhone(options.sources?.[0]?.src)
    if (!source) return failed('There is no address to play.')

    listener = done
    const { autoplay, controls = false, playsinline = false, muted = false, imgCover = '' } = options
    video = draw('video', { src: source, controls, playsInline: playsinline, muted, poster: imgCover })
    video.addEventListener('loadedmetadata', tellPosition)
    video.addEventListener('loadeddata', () => tell(told.loaded))
    video.addEventListener('play', () => tell(told.playing))
    video.addEventListener('pause', () => tell(told.paused))
    video.addEventListener('ended', () => tell(told.ended))
    video.addEventListener('timeupdate', () => {
      if (!video?.duration) return
      tellPosition()
      tell(told.timeUpdate)
    })
    video.addEventListener('error', () => failed(video?.error?.message))

    const button = (textContent: string, code: number): HTMLButtonElement =>
      draw('button', { type: 'button', textContent, onclick: () => tell(code) })
    upright = routeFlag ? 'stage' : 'stage room'
    stage = draw(
      'div',
      { className: upright },
      video,
      draw(
        'div',
        { className: 'actions' },
        button('Back', told.back),
        button('Full screen', told.fullScreen),
        button('Audio only', told.toAudio),
      ),
    )
    screen().append(stage)
    tell(told.ready)
    if (autoplay) player.play()
  },
  play(): void {
    // Browsers refuse to play before the first tap; the learner then uses the controls.
    video?.play().catch(console.info)
  },
  pause(): void {
    video?.pause()
  },
  seekTo([seconds]: unknown[]): void {
    if (video) video.currentTime = Number(seconds)
  },
  /** While the app asks whether mobile data may be used, the player waits out of sight. */
  wifiTip([isAsking]: unknown[]): void {
    if (isAsking) player.pause()
    player.makeRoom([isAsking])
  },
  /** Something that the app has opened covers the page. */
  makeRoom([isCovered]: unknown[]): void {
    if (stage) stage.hidden = !!isCovered
  },
  async courseTimeTip(): Promise<void> {
    const answer = await ask('Are you still there?', ['Stop', 'Continue'])
    tell(told.idlePrompt, answer === 'Continue' ? '0' : '1')
  },
  release(): void {
    listener = () => undefined
    video?.pause()
    stage?.remove()
    stage = video = undefined
  },
}

/** Turns the player, which fills the screen while the phone lies on its side. */
export function turnPlayer(isLandscape: boolean): void {
  if (stage) stage.className = isLandscape ? 'stage landscape' : upright
}

/** Tells the app an event of the player. */
export function tell(code: number, data: string = ''): void {
  listener(JSON.stringify({ code, data }))
}

function tellPosition(): void {
  if (video) tell(told.position, `${video.duration || 0}&${video.currentTime}`)
}
