import { reportSwitch, type PaperAnswer } from '@/api/exam'
import { ownId } from '@/commons/root'
import { readText, removeStored, writeText } from '@/commons/storage'

const longestOpening = 10_000

type Outcome = { isTooOften: boolean; switchesLeft: number }

/** Counts how often a learner leaves an exam that allows it a few times only. */
export class SwitchCounter {
  private count = 0
  private isReporting = false
  /** Since when the camera or the album opens. */
  private ignoringSince = 0
  /** The phone has asked first whether the app may use them, and the return from that question is still to come. */
  private comesFromQuestion = false

  constructor(private readonly examId: string) {}

  /**
   * The learner goes to the camera or the album: in storage, since phones may end the app meanwhile. `isAside`: something
   * of the phone covers the app already.
   */
  ignoreNext(isAside: boolean): void {
    this.ignoringSince = Date.now()
    this.comesFromQuestion = isAside
    writeText(this.ignoreKey, 'true')
  }

  /** Not every phone tells that the app was covered: what comes after the camera counts. */
  countAgain(): void {
    // On a slow phone, an impatient finger still meets the paper.
    if (!this.ignoringSince || Date.now() - this.ignoringSince < longestOpening) return
    this.ignoringSince = 0
    removeStored(this.ignoreKey)
  }

  /** The learner leaves the paper for another page of the app. */
  noteLeaving(hasAnswers: boolean): void {
    writeText(this.leftKey, hasAnswers ? '0' : '1', 'sessionStorage')
  }

  /** True once, when the learner had left the paper and opens it again. */
  takeReturn(): boolean {
    const hasLeft = !!readText(this.leftKey, 'sessionStorage')
    // Where the app was ended behind the camera, this start was the return.
    if (!hasLeft) removeStored(this.ignoreKey)
    removeStored(this.leftKey, 'sessionStorage')
    return hasLeft
  }

  /** How often the learner may still leave the exam; undefined where that doesn't count. */
  switchesLeft({ isAllowSwitch, allowSwitchTimes = 0, examRecord }: PaperAnswer): number | undefined {
    if (!examRecord || isAllowSwitch !== 1) return undefined
    this.count = Math.max(this.count, examRecord.switchTimes ?? 0)
    return Math.max(0, allowSwitchTimes - this.count)
  }

  /** The learner has come back. Nothing where it doesn't count. */
  async countReturn(exam: PaperAnswer): Promise<Outcome | undefined> {
    const left = this.switchesLeft(exam)
    if (left === undefined || this.isReporting) return undefined
    if (readText(this.ignoreKey)) {
      if (!this.comesFromQuestion) {
        this.ignoringSince = 0
        removeStored(this.ignoreKey)
      }
      this.comesFromQuestion = false
      return undefined
    }
    const times = left ? this.count + 1 : (exam.allowSwitchTimes ?? 0)
    this.isReporting = true
    // An answer that fails or is empty doesn't take the switch back: the next report tells both.
    const known = await reportSwitch(exam.examRecord!.id, this.examId, times).catch((failure: unknown) => {
      console.warn(String(failure))
      return 0
    })
    this.isReporting = false
    this.count = Math.max(times, known)
    return { isTooOften: !left, switchesLeft: this.switchesLeft(exam)! }
  }

  private get ignoreKey(): string {
    return `app.exam.isIgnoreSwitch-${this.place}`
  }
  private get leftKey(): string {
    return `exam.switch.times.isback${this.place}`
  }
  private get place(): string {
    return `${this.examId}-${ownId()}`
  }
}
