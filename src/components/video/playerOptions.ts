/** What a host hands to the video player. */
export type PlayerOptions = {
  /** The first is played. */
  sources: { src: string }[]
  /** The same video in other definitions. */
  sourcesList?: Definition[]
  /** Second at which the learner stopped. */
  start?: number
  /** Bytes: the learner hears of them before the video uses mobile data. */
  size?: number
  autoplay?: boolean
  /** Address of the picture that stands there until the video plays. */
  poster?: string
  /** The firm's rules for courses. Only the phone's own player reads them here. */
  courseRule?: object | null
}

export type Definition = {
  /** 0 the video itself, 4 its sound alone. */
  def: number
  name: string
  path: string
  size: number
}

/** What players of video and audio tell their hosts, who count and record the study. */
export type MediaEvents = {
  /** Starts or goes on. */
  playing: []
  /** At every time update. */
  moved: [second: number, length: number]
  paused: []
  ended: []
  /** The file can't be played, or its next part can't be had. Without a network, who has paused it isn't told. */
  failed: []
}
