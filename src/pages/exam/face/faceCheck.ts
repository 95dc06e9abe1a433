import { onScopeDispose, shallowReactive, watch } from 'vue'
import {
  collectFace,
  type FaceAnswer,
  type FacePhoto,
  type FaceSettings,
  type FaceStatistics,
} from '@/api/exam'
import { addUpdateFace, facePathOf, uploadFace } from '@/api/face'
import { getModuleCoverUrl } from '@/commons/address/addresses'
import { errorCodeStrings } from '@/commons/errorCode'
import { errorCodeOf, isOffline } from '@/commons/failure'
import { localforageKeys } from '@/commons/storage/localforageKeys'
import { showMessageBox } from '@/commons/messageBox'
import { goBack } from '@/commons/navigation/history'
import { stillHere } from '@/commons/navigation/stillHere'
import { hasShell, startPlugin } from '@/commons/plugin'
import { cameraRefusal } from '@/commons/plugin/cameraRefusal'
import { openPhonePicker } from '@/commons/plugin/phonePicker'
import { ownId } from '@/commons/root'
import { readJson, removeStored, writeJson } from '@/commons/storage'
import { showToast } from '@/commons/toast'
import { askForPassword } from '@/components/form/askForPassword'
import { getExamBasicAction } from '@/store/exam/enterExam'
import { useExamStore } from '@/store/exam/exam'
import type { ExamSitting } from '@/store/exam/examSitting'
import { faceMapStrings as texts } from '../i18n/face'
import { checkPointsOf, type CheckPoint } from './checkPoints'

/** Where a check stands; each has a line of text and ways on. */
export type FaceStep =
  | 'waiting'
  | 'uploading'
  | 'taken'
  | 'checking'
  | 'passed'
  /** No face, or another one: a new photo is wanted. */
  | 'failed'
  /** The same photo may do, a little later. */
  | 'busy'
  | 'offline'
  /** Failed so often that the exam's rules let the learner go on. */
  | 'mayStop'
  /** An administrator decides. */
  | 'review'
  | 'switchedOff'
  | 'noService'
  /** Only leaving is left. */
  | 'closed'

export type FaceState = {
  isOpen: boolean
  step: FaceStep
  /** In place of the step's own text. */
  message: string
  /** Address of the photo that is shown. */
  photo: string
  /** The platform knows no face of the learner yet: this photo becomes the one to compare with. */
  isRegistering: boolean
  /** The exam only wants a photo, which nobody compares. */
  isPhotoOnly: boolean
  /** Until "try again" works, and until the page is left by itself. */
  secondsToRetry: number
  secondsToLeave: number
}

const countdownSeconds = 5
/** The platform needs a moment until it can compare with a new face. */
const afterRegistration = 2000

/**
 * Makes sure that the person who sits an exam is the signed-in learner: before the paper, and again after certain
 * numbers of answers. Meanwhile the exam's clock stands. It belongs to the page that creates it.
 */
export class FaceCheck {
  readonly state: FaceState = shallowReactive<FaceState>({
    isOpen: false,
    step: 'waiting',
    message: '',
    photo: '',
    isRegistering: false,
    isPhotoOnly: false,
    secondsToRetry: 0,
    secondsToLeave: 0,
  })

  private settings: FaceSettings | null
  private points: CheckPoint[] = []
  /** The point on the paper whose check is open; none while the check comes before the paper. */
  private due: CheckPoint | undefined
  /** The face as the phone took it, in Base64, and where the platform keeps it. */
  private face = ''
  private image = ''
  private isPasswordRight = false
  /** The platform's number of the last check, and reviews granted since. */
  private count = 0
  private reviews = 0
  private timer: ReturnType<typeof setInterval> | undefined
  /** The learner has left the page: nothing may lead them anywhere, or let them leave another exam unasked. */
  private isGone = false

  constructor(private readonly sitting: ExamSitting) {
    this.settings = readJson<FaceSettings>(this.settingsKey, 'sessionStorage')
    const { state } = sitting
    watch(
      () => state.paper,
      () => this.paperCame(),
    )
    watch(
      () => state.answeredCount,
      () => this.lookAtPoints(),
    )
    watch(
      () => state.isCovered,
      (isCovered) => !isCovered && this.isUnderReview && void this.reviewPassed(),
    )
    watch(
      () => state.phase,
      (phase) => phase === 'over' && state.isHandingIn && this.forget(),
      { flush: 'sync' },
    )
    onScopeDispose(() => {
      this.isGone = true
      clearInterval(this.timer)
    })
  }

  /* What the learner does */

  capture(): void {
    this.show('waiting')
    if (this.state.isPhotoOnly) return this.takePhoto()
    if (!hasShell()) return this.show('failed', texts.needsPhone)
    startPlugin('faceDetectLogin', {
      done: (answer: string) => {
        // Phones answer with this word when they couldn't take one.
        if (!answer || answer === 'error') return this.show('failed')
        this.face = answer.replace(/\r\n/g, '')
        this.state.photo = `data:image/jpeg;base64,${this.face}`
        void this.upload()
      },
      failed: (reason?: string) => this.show('failed', cameraRefusal(reason)),
    })
  }

  async start(): Promise<void> {
    if (this.state.isRegistering) return this.register()
    this.show('checking')
    await (this.due ? this.checkAtPoint() : this.checkForPaper())
  }

  async retry(): Promise<void> {
    if (this.state.secondsToRetry) return
    await (this.image ? this.start() : this.upload())
  }

  /** Passed, skipped or switched off: the exam goes on. */
  async goOn(): Promise<void> {
    const photo = this.state.step === 'passed' ? this.photo : undefined
    this.close()
    await this.sitting.goOn(photo)
  }

  leave(): void {
    clearInterval(this.timer)
    // Where the clock stands, nobody is asked whether to leave. Before the paper there is nothing to ask about.
    if (!this.due) useExamStore().SET_EXAM_STATUS(4)
    goBack()
  }

  /* What the platform says */

  /** It doesn't give the paper, for want of a face. */
  async refused(errorCode: string): Promise<void> {
    const isFirst = !this.state.isOpen
    if (isFirst) this.open()
    else this.sitting.cover()
    this.settings ??= await getExamBasicAction(this.sitting.examId).catch(() => null)
    if (this.isGone) return
    this.state.isPhotoOnly = this.settings?.faceMode === 2
    if (errorCode === '130002') return this.examIsOver()
    if (errorCode === '130005') {
      const reasons = [texts.faceVerifyError, texts.wiatReview, texts.reviewCanExam]
      this.show('review', reasons[this.settings?.faceFailedRule ?? 0])
      return this.leaveSoon()
    }
    if (errorCode === '130007') return this.waitForReview()
    if (!hasShell() && !this.state.isPhotoOnly) return this.show('closed', texts.needsPhone)
    if (errorCode === '130006' && !this.state.isPhotoOnly) return this.askToRegister()
    // Nobody has failed yet who wasn't asked before.
    if (isFirst) this.show('waiting')
    else if (errorCode === '130001') this.retryLater('busy')
    else this.show('failed')
    if (errorCode === '130008' || isFirst)
      await showMessageBox({ message: texts.facePoint, messageAlign: 'left' })
  }

  /** The platform gives the paper only for a face that it knows. */
  private async checkForPaper(): Promise<void> {
    const { state } = this.sitting
    const before = state.paper
    await this.sitting.showFace(this.photo)
    // Neither a paper nor a refusal has come.
    if (state.paper === before && this.state.step === 'checking') this.retryLater('offline')
  }

  private async checkAtPoint(): Promise<void> {
    const { examId } = this.sitting
    const count = this.nextCount()
    let answer: FaceAnswer
    try {
      answer = await collectFace({
        examId,
        imageType: 1,
        currentCount: count,
        image: this.image,
        examRecordId: this.recordId,
      })
    } catch (failure) {
      return this.checkRefused(failure)
    }
    const { companySupport, result, examFaceStatistics: statistics } = answer
    const isPassed = this.state.isPhotoOnly || result === 1
    this.count = statistics?.count ?? (isPassed ? count : this.count)
    if (companySupport === false) {
      this.settings = { ...this.settings, companySupport }
      this.show('switchedOff')
    } else if (isPassed) {
      this.reviews = 0
      this.pointDone()
      this.show('passed')
      // Nothing was compared that the learner would wait to hear of.
      if (this.state.isPhotoOnly) await this.goOn()
    } else if (statistics?.overLimit) await this.failedTooOften()
    else this.show('failed')
  }

  private async checkRefused(failure: unknown): Promise<void> {
    if (this.isGone) return
    const code = errorCodeOf(failure)
    if (isOffline(failure)) this.retryLater('offline')
    else if (code === '130002') this.examIsOver()
    else if (code === '130005') {
      useExamStore().SET_EXAM_STATUS(4)
      this.show('closed', texts.examForceSubmit)
    } else if (code === '130006' && !this.state.isPhotoOnly) await this.askToRegister()
    else if (['130004', '130006', '130008'].includes(code)) this.show('failed')
    else if (code === '130007') {
      this.pointDone()
      this.waitForReview()
    } else this.retryLater('busy')
  }

  private async failedTooOften(): Promise<void> {
    this.pointDone()
    const { faceFailedRule = 0 } = this.settings ?? {}
    if (faceFailedRule === 0) return this.show('mayStop')
    if (faceFailedRule === 1) {
      this.noteReview(true)
      return this.waitForReview()
    }
    this.close()
    await this.sitting.endByFaceCheck()
  }

  private examIsOver(): void {
    useExamStore().SET_EXAM_STATUS(4)
    showToast(texts.examIsOver)
    this.leave()
  }

  /* An administrator looks at the failed check */

  private waitForReview(): void {
    this.state.photo =
      readJson<{ photoUrl: string }>(this.reviewKey, 'sessionStorage')?.photoUrl || this.state.photo
    this.show('review')
    if (!this.due) this.leaveSoon()
  }

  private get isUnderReview(): boolean {
    return this.state.isOpen && this.state.step === 'review' && !!this.due
  }

  private async reviewPassed(): Promise<void> {
    this.reviews += 1
    this.noteReview(false)
    this.close()
    await showMessageBox({ message: texts.reviewPassed })
  }

  private noteReview(value: boolean): void {
    writeJson(this.reviewKey, { value, photoUrl: this.image }, 'sessionStorage')
  }

  /* Taking a face in */

  private takePhoto(): void {
    openPhonePicker(
      { kinds: ['photo'], most: 1, isSingle: true, byCamera: true, isPartOfExam: true },
      {
        sends: () => this.show('uploading'),
        fails: (reason) => this.show('failed', reason || texts.serverBusy),
        arrives: ([photo]) => this.taken(facePathOf(photo)),
      },
    )
  }

  private async upload(): Promise<void> {
    this.image = ''
    this.show('uploading')
    try {
      this.taken(await uploadFace(this.face))
    } catch (failure) {
      this.retryLater(isOffline(failure) ? 'offline' : 'busy')
    }
  }

  private taken(path: string): void {
    this.image = new URL(getModuleCoverUrl(path, 'face'), location.href).href
    if (this.state.isPhotoOnly) this.state.photo = this.image
    this.show('taken')
  }

  private get photo(): FacePhoto {
    return { imageType: 1, image: this.image }
  }

  /* Registering a face: only for whoever knows the learner's password */

  private async askToRegister(): Promise<void> {
    this.state.isRegistering = true
    this.show(this.image ? 'taken' : 'waiting', texts.notRegisterFace)
    const isHere = stillHere()
    if (!this.due) await showMessageBox({ message: texts.facePoint, messageAlign: 'left' })
    if (!isHere()) return
    this.isPasswordRight ||= await askForPassword(texts.passwordFirst)
    if (!this.isPasswordRight && !this.due && isHere()) this.leave()
  }

  private async register(): Promise<void> {
    this.isPasswordRight ||= await askForPassword(texts.passwordFirst)
    if (!this.isPasswordRight) return
    this.show('checking')
    try {
      if ((await addUpdateFace(this.face)) !== 0) return this.show('failed')
    } catch (failure) {
      return this.registrationRefused(failure)
    }
    this.state.isRegistering = false
    this.timer = setTimeout(() => void this.start(), afterRegistration)
  }

  private registrationRefused(failure: unknown): void {
    const code = errorCodeOf(failure)
    const steps: Partial<Record<string, FaceStep>> = { 20151: 'failed', 20100: 'closed', 90137: 'noService' }
    const step = steps[code]
    if (step) this.show(step, (errorCodeStrings as Partial<Record<string, string>>)[code])
    else this.retryLater(isOffline(failure) ? 'offline' : 'busy')
  }

  /* Points of the paper */

  private paperCame(): void {
    const { given } = this.sitting
    if (!given) return
    const { faceMode, faceFailedRule } = given
    // The other rules came with the entry check.
    this.settings = { ...this.settings, faceMode, faceFailedRule }
    this.state.isPhotoOnly = faceMode === 2
    // A check at a point isn't over because the paper was read again.
    if (this.due) return
    const { statistics } = this
    if (!this.isActive || !statistics) return this.close()

    const questionCount = this.sitting.state.paper?.questions.length ?? 0
    const checkCount = this.settings.faceLimitTimes ?? 0
    this.points = readJson<CheckPoint[]>(this.pointsKey) ?? checkPointsOf(questionCount, checkCount)
    writeJson(this.pointsKey, this.points)

    const { count = 0, nextCount, needCollect, status } = statistics
    this.count = (needCollect && nextCount) || count
    if (faceMode === 1) {
      const mayStop = faceFailedRule === 0 && count === 1 && status === 5 && !nextCount
      if (mayStop && this.state.isOpen) return this.show('mayStop')
      if (faceFailedRule === 1 && needCollect) return this.open()
    }
    // The platform has just seen this face: nobody shows it twice.
    const shown = this.state.isOpen ? this.image : ''
    this.close()
    this.lookAtPoints()
    if (shown && this.due) void this.checkAtOnce(shown)
  }

  private async checkAtOnce(image: string): Promise<void> {
    this.image = image
    await this.start()
    if (this.state.isOpen && this.state.step === 'passed') await this.goOn()
  }

  private get isActive(): boolean {
    const { faceMode, companySupport } = this.settings ?? {}
    return !!faceMode && companySupport !== false && !!this.statistics
  }

  /** Missing where the platform wants no checks in this attempt. */
  private get statistics(): FaceStatistics | undefined {
    return this.sitting.given?.examRecord?.examFaceStatistics
  }

  private lookAtPoints(): void {
    if (!this.isActive || this.state.isOpen) return
    const { answeredCount } = this.sitting.state
    const due = this.points.find(({ subjectIndex }) => subjectIndex === answeredCount)
    if (due && !due.isFace) this.open(due)
  }

  private pointDone(): void {
    if (this.due) this.due.isFace = true
    writeJson(this.pointsKey, this.points)
  }

  private nextCount(): number {
    const count = this.count + this.reviews
    return (this.points[count - 1]?.isFace ? count + 1 : count) || 1
  }

  /* The popup */

  private open(due?: CheckPoint): void {
    this.due = due
    Object.assign(this.state, { isOpen: true, photo: '', isRegistering: false })
    this.image = ''
    this.show('waiting')
    this.sitting.cover()
  }

  private close(): void {
    clearInterval(this.timer)
    this.state.isOpen = false
    this.due = undefined
  }

  private show(step: FaceStep, message = ''): void {
    clearInterval(this.timer)
    Object.assign(this.state, { step, message, secondsToRetry: 0, secondsToLeave: 0 })
  }

  private retryLater(step: 'busy' | 'offline'): void {
    this.show(step)
    this.countDown('secondsToRetry')
  }

  private leaveSoon(): void {
    this.countDown('secondsToLeave', () => this.leave())
  }

  private countDown(seconds: 'secondsToRetry' | 'secondsToLeave', atEnd?: () => void): void {
    clearInterval(this.timer)
    this.state[seconds] = countdownSeconds
    this.timer = setInterval(() => {
      this.state[seconds] -= 1
      if (this.state[seconds]) return
      clearInterval(this.timer)
      atEnd?.()
    }, 1000)
  }

  /* What is kept */

  private get recordId(): string {
    return this.sitting.given?.examRecord?.id ?? ''
  }
  private get settingsKey(): string {
    return `${localforageKeys.exam.EXAM_FACE_DATA}-${this.sitting.examId}`
  }
  private get pointsKey(): string {
    return `${localforageKeys.exam.EXAM_FACE_INDEX_LIST}-${this.recordId}-${ownId()}`
  }
  private get reviewKey(): string {
    return `${localforageKeys.exam.REVIEWING}-${this.sitting.examId}-${ownId()}`
  }

  /** The paper is handed in. */
  private forget(): void {
    removeStored(this.pointsKey)
    removeStored(this.reviewKey, 'sessionStorage')
    removeStored(this.settingsKey, 'sessionStorage')
  }
}
