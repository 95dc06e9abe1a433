import { isBrowser, isPhone } from '@/commons/env'
import { noteReading } from '@/dao/readElsewhere'
import type { StudiedSection } from './studyLog'
import { StudyRecorder } from './studyRecorder'

/**
 * Records the study of a web page: from the moment when it stands, and outside, where the app lies hidden behind it, until
 * the learner is back. No site has to tell when its tab is closed. Whoever shows the page says when its study `end`s.
 */
export class WebPageStudy {
  private recorder: StudyRecorder | undefined
  private isStanding = false
  private isOutside = false
  private hasEnded = false

  constructor(
    private readonly section: StudiedSection,
    /** It stands in the phone's own page, not in a frame. */
    private readonly isInNativeViewer = false,
  ) {
    document.addEventListener('visibilitychange', this.comeBack)
    window.addEventListener('pageshow', this.comeBack)
    // At a computer, its window may stand beside the app.
    if (isBrowser) window.addEventListener('focus', this.comeBack)
    window.addEventListener('pagehide', this.makeWay)
  }

  /** A page that never comes is no study. */
  readonly loaded = (): void => {
    this.isStanding = true
    if (!this.recorder) this.record(this.isInNativeViewer)
  }

  /** In a browser, it has a tab of its own; in a messenger, which has none, it takes the place of the app. */
  readonly openedOutside = (): void => {
    if (this.isOutside) return
    this.isOutside = true
    this.record(true)
  }

  readonly end = (): void => {
    this.hasEnded = true
    document.removeEventListener('visibilitychange', this.comeBack)
    window.removeEventListener('pageshow', this.comeBack)
    window.removeEventListener('focus', this.comeBack)
    window.removeEventListener('pagehide', this.makeWay)
    this.rest()
  }

  private readonly comeBack = (): void => {
    if (!this.isOutside || document.hidden) return
    this.isOutside = false
    if (this.isStanding) this.record(false)
    else this.rest()
  }

  /** Whoever reads in a tab has the app hidden behind it. One that is in front until it goes has given its place up. */
  private readonly makeWay = (): void => {
    if (this.isOutside && isPhone && !document.hidden) noteReading(this.section)
  }

  private record(isInNativeViewer: boolean): void {
    this.rest()
    if (!this.hasEnded) this.recorder = new StudyRecorder(this.section, { isInNativeViewer })
  }

  private rest(): void {
    void this.recorder?.end()
    this.recorder = undefined
  }
}
