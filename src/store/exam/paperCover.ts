import { pauseExam, type PaperAnswer } from '@/api/exam'
import { isRefusal } from '@/commons/failure'
import { ownId } from '@/commons/root'
import { removeStored, writeText } from '@/commons/storage'
import { localforageKeys } from '@/commons/storage/localforageKeys'
import { roughly, wait } from '@/commons/time/wait'
import type { ExamClock } from './examClock'
import type { SittingState } from './sittingScreen'

const stopAgainAfter = 2000

/**
 * While a face check covers the paper, the platform stops the exam's time. It alone does: until it has said so, the clock
 * runs on.
 */
export class PaperCover {
  /** Ends the requests for that: the learner goes on before the platform has done so. */
  private stopping: AbortController | undefined

  constructor(
    private readonly examId: string,
    private readonly state: SittingState,
    private readonly clock: ExamClock,
    /** The platform's latest word on the attempt. */
    private readonly recordOf: () => PaperAnswer['examRecord'],
  ) {}

  /** A check has begun, or is called off. */
  set(isCovered: boolean): void {
    this.stopping?.abort()
    Object.assign(this.state, { isCovered, isClockStopped: false, isEndedByCheck: false })
    writeText(this.key, String(isCovered))
  }

  async stopClock(): Promise<void> {
    const recordId = this.recordOf()?.id
    if (!recordId) return
    const { signal } = (this.stopping = new AbortController())
    while (!signal.aborted) {
      // A pause would keep an exam that has ended from being handed in.
      if (this.state.phase === 'timeUp') {
        await wait(stopAgainAfter)
        continue
      }
      try {
        await pauseExam(recordId, signal)
        if (signal.aborted) return
        this.stopping = undefined
        this.clock.stop()
        this.state.isClockStopped = true
        return
      } catch (failure) {
        if (!signal.aborted) console.warn(String(failure))
        if (isRefusal(failure)) return
      }
      await wait(roughly(stopAgainAfter))
    }
  }

  /**
   * The exam's time stands. Once it is up, the platform's record is enough to say so: while an administrator looks at a
   * face check, the paper stays open beyond its end.
   */
  get isStopped(): boolean {
    return this.state.isClockStopped || (!this.clock.hasTime && this.isStoppedByRecord)
  }

  /**
   * By the platform's record, the clock is stopped for the present face check. Without a check it doesn't count: the
   * order to stop came too late then, and nobody would end it.
   */
  get isStoppedByRecord(): boolean {
    return this.state.isCovered && this.isPaused
  }

  /** The paper has just come: its check opens only once it stands, so nothing covers it yet. */
  get awaitsCheck(): boolean {
    return this.state.isClockStopped || (!this.clock.hasTime && this.isPaused)
  }

  get isPaused(): boolean {
    return this.recordOf()?.isPause === 1
  }

  /** The sitting is over. */
  end(): void {
    this.stopping?.abort()
    removeStored(this.key)
  }

  private get key(): string {
    const { IS_PAUSE_EXAM } = localforageKeys.exam
    return `${IS_PAUSE_EXAM}-${this.examId}-${ownId()}`
  }
}
