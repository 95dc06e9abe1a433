import type { LostAnswers } from './ending'
import type { Paper } from './paper'

/* What an `ExamSitting` and the screen around it tell each other. */

/** What a screen shows of a sitting. It changes by itself; views follow the parts that they read. */
export type SittingState = {
  /**
   * `failed`: no network at the start, `open` tries again. `timeUp`: nothing more can be answered, and the paper is
   * handed in as soon as there is a network.
   */
  phase: 'opening' | 'failed' | 'answering' | 'timeUp' | 'over'
  paper: Paper | null
  secondsLeft: number
  answeredCount: number
  flaggedCount: number
  /** Where the answers are: all with the platform, some on the phone alone, or, with a full phone, in this page only. */
  safety: 'saved' | 'onPhone' | 'inPage'
  /** A face check covers the paper. */
  isCovered: boolean
  /** The last check has failed, and the exam's rules end it: the paper rests until it is handed in. */
  isEndedByCheck: boolean
  /** The platform has stopped the exam's time for the check, and has said so. */
  isClockStopped: boolean
  /** While it is `opening`: a hand-in from before a reload may still arrive. */
  isHandingIn: boolean
}

/** What the learner has to know. The screen finds the words. */
export type SittingNotice =
  | { kind: 'saved' | 'offline' | 'notAccepted' | 'takenOver' | 'answersUpdated' }
  | { kind: 'awaitsOtherPhone' }
  | { kind: 'noAttemptLeft' | 'alreadyPassed' }
  | { kind: 'refused'; failure: unknown }
  | { kind: 'minutesLeft' | 'extended'; minutes: number }
  | { kind: 'switchesLeft'; count: number }
  | { kind: 'questionsChanged'; numbers: number[] }
  | {
      kind: 'handedIn'
      reason: HandInReason
      isSubjective: boolean
      /** A hand-in from before, or from elsewhere, didn't take these along. */
      lostAnswers?: LostAnswers
      /** Photos that hadn't arrived when the paper was handed in by the rules. */
      lostPhotos: number
    }

export type HandInReason = 'learner' | 'timeUp' | 'administrator' | 'switches' | 'faceCheck'

export type PaperGaps = { unanswered: number; flagged: number; lostPhotos: number }

/** What a sitting asks of the screen that shows it. */
export type SittingScreen = {
  /** Ends when the learner has read it: at once for a toast. */
  tell: (notice: SittingNotice) => unknown
  /** Asked before a paper with gaps or flags is handed in, or without photos that didn't arrive. */
  confirmHandIn: (left: PaperGaps) => Promise<boolean>
  /** Waits for photos that are on their way, so long at most; tells how many are missing then. */
  photosArrive: (longest: number) => Promise<number>
  /** Ends what is being typed, so that its last word reaches `answer`. */
  endTyping: () => unknown
  /** The platform gives the paper only after a face check, or says with this code why the last one didn't do. */
  checkFace: (errorCode: string) => void
  /** The learner has to come in by the exam's own page. */
  enterAnew: () => void
  /** There is nothing more to do here. */
  close: () => void
}
