import { reactive, shallowReactive } from 'vue'
import { fetchAnsweredPaper, fetchSurveyPaper, submitSurvey } from '@/api/survey'
import { expectMarks } from '@/commons/arrivals'
import { sendOnce, untilSent } from '@/commons/sendOnce'
import { readText } from '@/commons/storage'
import { KeptAnswers } from './keptAnswers'
import {
  fillIn,
  givenAnswers,
  hasAnswer,
  hasSameAnswers,
  paperOf,
  type GivenWords,
  type MatrixRow,
  type SurveyPaper,
  type SurveyQuestion,
} from './paper'
import { surveySectionKey, useResearchStore, type Lecturer } from './research'
import { ownPlace } from './ownPlace'
import { answerRecords, problemOf, unansweredCount, type PaperProblem } from './submission'

export type SurveyVisit = {
  /** "answer": what was answered, by the id of its record. "detail": the paper, by the survey's. */
  type: string
  id: string
  /** "0" for a survey of its own. */
  businessId: string
  /** Each has a paper of their own; all are handed in together. */
  lecturers?: Lecturer[]
  isPreview?: boolean
}

/**
 * A learner answers a survey: its paper, or one for each lecturer, from the first answer to the submission. It needs no
 * screen. Every answer is on the phone when `answer` returns, and stays there until the platform has accepted it.
 */
export class SurveySheet {
  /** Those that have been opened, by lecturer; a paper that evaluates nobody stands under "". */
  readonly papers = shallowReactive(new Map<string, SurveyPaper>())
  readonly state = shallowReactive({
    isSubmitted: false,
    /** The platform has the answers of an earlier try, and takes no others. */
    missesChanges: false,
    /** False: the phone is full, and this page alone has the answers. */
    isKept: true,
  })

  private readonly lecturers: Lecturer[]
  private readonly kept: KeptAnswers
  private hasStudyLog = false

  constructor(private readonly visit: SurveyVisit) {
    this.lecturers = visit.lecturers ?? []
    this.kept = new KeptAnswers(visit.id, visit.businessId)
  }

  async open(lecturerId = ''): Promise<SurveyPaper> {
    const known = this.papers.get(lecturerId)
    if (known) return known
    // The answers may still be on their way: who left meanwhile would get the same paper again, and answer it twice.
    await untilSent(this.place)
    const paper = reactive(paperOf(await this.fetch(lecturerId)))
    // A learner who taps to and fro asks twice, and has answered the first one meanwhile.
    const opened = this.papers.get(lecturerId)
    if (opened) return opened
    if (!paper.isAnswered && !this.visit.isPreview)
      fillIn(paper.questions, this.kept.read()[lecturerId] ?? [])
    this.papers.set(lecturerId, paper)
    void this.startSection()
    this.openTouched()
    return paper
  }

  /** A reload may have left answers to papers that aren't open any more: they are handed in, too. */
  private openTouched(): void {
    const touched = this.kept.read()
    for (const { id } of this.lecturers) {
      if (touched[id]?.length && !this.papers.has(id)) this.open(id).catch(console.warn)
    }
  }

  answer(place: SurveyQuestion | MatrixRow, words: Partial<GivenWords>): void {
    Object.assign(place, words)
    if (this.visit.isPreview) return
    // A reload may have left papers on the phone that aren't open yet.
    const papers = this.kept.read()
    for (const [lecturerId, { questions }] of this.papers) papers[lecturerId] = givenAnswers(questions)
    this.state.isKept = this.kept.write(papers)
  }

  /** The first thing that stands in the way of a submission, over all open papers. */
  problem(): (PaperProblem & { lecturerId: string }) | undefined {
    for (const [lecturerId, paper] of this.unanswered()) {
      const problem = problemOf(paper)
      if (problem) return { ...problem, lecturerId }
    }
  }

  /** A paper that was never opened counts with as many questions as the first that was: nobody has answered any. */
  unansweredCount(): number {
    const papers = [...this.papers.values()]
    const unopened = Math.max(0, this.lecturers.length - papers.length)
    return papers.reduce(
      (sum, paper) => sum + unansweredCount(paper),
      unopened * (papers[0]?.questions.length ?? 0),
    )
  }

  /** Where the learner can go on. A paper that was never opened has no question yet. */
  firstGap(): { lecturerId: string; question?: SurveyQuestion } | undefined {
    for (const lecturerId of this.lecturers.length ? this.lecturers.map(({ id }) => id) : ['']) {
      const paper = this.papers.get(lecturerId)
      const question = paper?.questions.find((each) => !hasAnswer(each))
      if (question || !paper) return { lecturerId, question }
    }
  }

  /** Hands all papers in; gives the id of the learner's record, where the platform tells it. */
  async submit(lecturerId = ''): Promise<string | undefined> {
    const { recordId, missesChanges } = await sendOnce<{ recordId?: string; missesChanges: boolean }>({
      place: this.place,
      send: async () => ({ recordId: await this.send(lecturerId), missesChanges: false }),
      hasArrived: async () => {
        const theirs = paperOf(await this.fetch(lecturerId))
        return theirs.isAnswered && { missesChanges: !hasSameAnswers(theirs, this.papers.get(lecturerId)) }
      },
    })
    Object.assign(this.state, { isSubmitted: true, isKept: true, missesChanges })
    this.kept.forget()
    useResearchStore().surveyAnswered(this.visit.id, this.visit.businessId)
    // What it belongs to may hear of it later.
    if (this.visit.businessId !== '0') expectMarks()
    return recordId
  }

  private get place(): string {
    return `survey ${ownPlace(this.visit.id, this.visit.businessId)}`
  }

  private async send(lecturerId: string): Promise<string | undefined> {
    const { id, businessId } = this.visit
    const business = lecturerId || (businessId !== '0' && businessId)
    const records = this.unanswered().flatMap(([lecturer, paper]) =>
      answerRecords(paper, lecturer ? this.recordOf(lecturer) : undefined),
    )
    const submission = {
      researchQuestionaryId: id,
      ...(business && { businessId: business }),
      researchAnswerRecords: records,
    }
    return submitSurvey(submission, this.lecturers.length > 0)
  }

  private fetch(lecturerId: string): ReturnType<typeof fetchSurveyPaper> {
    const { type, id, businessId } = this.visit
    if (type === 'answer') return fetchAnsweredPaper(this.recordOf(lecturerId) || id)
    return fetchSurveyPaper(id, lecturerId || (businessId === '0' ? '' : businessId))
  }

  /** Somebody may have been evaluated before. */
  private unanswered(): [lecturerId: string, paper: SurveyPaper][] {
    return [...this.papers].filter(([, paper]) => !paper.isAnswered)
  }

  private recordOf(lecturerId: string): string {
    return this.lecturers.find(({ id }) => id === lecturerId)?.recordId ?? ''
  }

  /** The survey may be a section of a course, whose study is recorded. */
  private async startSection(): Promise<void> {
    const sectionId = readText(surveySectionKey, 'sessionStorage')
    if (this.hasStudyLog || !sectionId) return
    this.hasStudyLog = true
    const { useStudyStore } = await import('../course/study')
    await useStudyStore().startProgress(sectionId)
  }
}
