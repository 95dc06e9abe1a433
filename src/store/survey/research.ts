import { defineStore } from 'pinia'
import {
  accessSurvey,
  fetchBusinessSurvey,
  fetchSurveyRecord,
  getLecturesByActId,
  getResearchAction,
  type BusinessRecord,
  type SurveyLecturer,
  type SurveyStanding,
  type SurveyStatus,
} from '@/api/survey'
import { errorCodeOf, showFailure } from '@/commons/failure'
import { findById } from '@/commons/lists/findById'
import { withExtras } from '@/commons/lists/withExtras'
import { showMessageBox } from '@/commons/messageBox'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { backFromHere } from '@/commons/navigation/stillHere'
import { readAhead } from '@/commons/readAhead'
import { readJson, readText, removeStored, writeJson, writeText } from '@/commons/storage'
import { platformNow } from '@/commons/time/platformClock'
import { surveyEntryTexts as texts } from './entryTexts'
import { ownPlace } from './ownPlace'

/** In session storage: the course section whose study log the answering page opens. */
export const surveySectionKey = '_dc_section_id'
/** In session storage: the survey that the learner has just answered, until others like it have been offered. */
export const answeredSurveyKey = 'is_researched'
/* What the answering page is told survives its reload. */
const previewKey = 'store.state.research.sIsPreviewPage'
const batchKey = 'store.state.research.sResearchData'
const answered = 1

export type SurveyEntry = {
  id: string
  /** The class, course, broadcast ... that it belongs to; "0" or none: it stands for itself. */
  businessId?: string
  /** The kind of a class's activity: 1 is one with a time of its own. */
  type?: string | number
  /** When it begins, in milliseconds. */
  start?: number
  /** Of its class: 7 is closed. */
  status?: number
  /** A link in a page of the firm's own: the platform alone decides. */
  from?: string
  sectionId?: string
  isPreview?: boolean
  /** The paper takes the place of the screen from which it is opened. */
  replaces?: boolean
}

/** Somebody who is evaluated, with the record that takes the answers. */
export type Lecturer = SurveyLecturer & { recordId: string }

type OfBusiness = Pick<SurveyEntry, 'businessId' | 'replaces'> & { lecturers?: Lecturer[] }

type ResearchState = {
  /** How the learner stands with the survey that was entered last, by its id. */
  sResearchStatus: { surveyId: string; record: SurveyStanding } | null
  /** Who is evaluated, by the paper that has been opened for it: the learner may come back to each. */
  sResearchData: Record<string, Lecturer[]>
  sIsPreviewPage: boolean
  /** What has been handed in since the app was opened, by its `ownPlace`: lists follow later. */
  answeredPlaces: string[]
}

const surveys = readAhead(getResearchAction)
/** For the page that tells what a survey is about, which links open, too. */
export const readSurvey = surveys.take

/** The way into surveys. What it refuses it tells by itself. */
export const useResearchStore = defineStore('research', {
  state: (): ResearchState => ({
    sResearchStatus: null,
    sResearchData: readJson(batchKey, 'sessionStorage') ?? {},
    sIsPreviewPage: readText(previewKey) === 'true',
    answeredPlaces: [],
  }),
  getters: {
    /** Undefined where the learner came to the survey by another way. */
    statusOf:
      (state) =>
      (surveyId: string): SurveyStanding | undefined =>
        // Lists may have numbered it.
        String(state.sResearchStatus?.surveyId) === surveyId ? state.sResearchStatus?.record : undefined,
    /** Empty where nobody is evaluated, or one person alone. */
    lecturersOf:
      (state) =>
      (paperId: string, businessId: string): Lecturer[] =>
        state.sResearchData[ownPlace(paperId, businessId)] ?? [],
    hasJustAnswered:
      (state) =>
      (surveyId: string, businessId: string): boolean =>
        state.answeredPlaces.includes(ownPlace(surveyId, businessId)),
  },
  actions: {
    /** The learner has come through the entry check. */
    mayAnswer(paperId: string, businessId: string): boolean {
      return this.sIsPreviewPage || ownPlace(paperId, businessId) in this.sResearchData
    },
    /** A survey of its own shows what it is about first, one of a class or a course begins at once. */
    enter(entry: SurveyEntry): Promise<void> {
      return isOfBusiness(entry) ? this.before_research(entry) : this.research_activity_access(entry.id)
    },

    async research_activity_access(surveyId: string): Promise<void> {
      try {
        const record = await askHere(() => withExtras(accessSurvey(surveyId), surveys.ahead(surveyId)))
        this.sResearchStatus = { surveyId, record }
      } catch (failure) {
        return showFailure(failure)
      }
      await openScreen('activity-research-main', { id: surveyId, businessId: '0' })
    },

    /** Opens the questions, or what the learner has answered. */
    async before_research(entry: SurveyEntry): Promise<void> {
      const hindrance = hindranceOf(entry)
      if (hindrance) return void (await tell(hindrance))
      this.prepare(entry)
      try {
        if (isOfBusiness(entry)) await this.openOfBusiness(entry)
        else await this.openOwn(entry.id)
      } catch (failure) {
        showFailure(failure)
      }
    },

    /** Nothing of the survey before may be left, least of all the section that its study counts for. */
    prepare({ sectionId, isPreview = false }: SurveyEntry): void {
      this.SET_IS_PREVIEW_PAGE(isPreview)
      if (sectionId && !isPreview) writeText(surveySectionKey, sectionId, 'sessionStorage')
      else removeStored(surveySectionKey, 'sessionStorage')
    },

    SET_IS_PREVIEW_PAGE(isPreview: boolean): void {
      this.sIsPreviewPage = isPreview
      writeText(previewKey, String(isPreview))
    },

    surveyAnswered(surveyId: string, businessId: string): void {
      this.answeredPlaces.push(ownPlace(surveyId, businessId))
      const record = this.statusOf(surveyId)
      if (record) this.sResearchStatus = { surveyId, record: { ...record, status: answered } }
      writeText(answeredSurveyKey, surveyId, 'sessionStorage')
    },

    async openOwn(surveyId: string): Promise<void> {
      const record = await askHere(() => fetchSurveyRecord(surveyId))
      if (!record) {
        const leave = backFromHere()
        if (await tell(texts.noAccess)) leave()
        return
      }
      this.sResearchStatus = { surveyId, record }
      const { status } = record.researchQuestionary
      const isOpen = status === 3 || (status === 4 && record.status === answered)
      if (isOpen) return this.openQuestions(record, record.researchQuestionaryId)
      await tell(texts.notOpen(statusText(status)))
    },

    async openOfBusiness({ id, businessId = '', replaces }: SurveyEntry): Promise<void> {
      const { lecturers, survey } = await askHere(async () => {
        let missing: unknown
        const lecturers = await getLecturesByActId(businessId).catch((failure: unknown) => {
          // With a code, the platform says that it knows of none.
          if (!errorCodeOf(failure)) missing = failure
          return []
        })
        const businessIds = lecturers.map((lecturer) => lecturer.id).join()
        const survey = await fetchBusinessSurvey({ researchId: id, businessId, businessIds })
        // Without them, an evaluation would go to nobody. Most surveys evaluate none.
        if (missing && survey.batch === 1) throw missing
        return { lecturers, survey }
      })
      const { batch, researchRecord, researchRecords } = survey
      const recordOf = (id: string): string => findById(researchRecords, id, 'businessId')?.id ?? ''
      // Whoever is left can still be evaluated.
      const isDone = researchRecords.every(({ status }) => status === answered)
      const done = isDone ? researchRecords[0] : undefined
      await this.openQuestions(batch === 1 ? done : researchRecord, survey.id, {
        businessId,
        replaces,
        lecturers: batch === 1 ? lecturers.map((each) => ({ ...each, recordId: recordOf(each.id) })) : [],
      })
    },

    /** An answered survey shows the learner's answers. */
    async openQuestions(
      record: BusinessRecord | null | undefined,
      surveyId: string,
      { businessId = '0', replaces, lecturers = [] }: OfBusiness = {},
    ): Promise<void> {
      const isAnswered = record?.status === answered
      const id = isAnswered ? record.id : surveyId
      this.sResearchData = { ...this.sResearchData, [ownPlace(id, businessId)]: lecturers }
      writeJson(batchKey, this.sResearchData, 'sessionStorage')
      const type = isAnswered ? 'answer' : 'detail'
      await openScreen('activity-research', { type, id, businessId, surveyId }, { replace: replaces })
    },
  },
})

/** The back key closes the box alone. */
function tell(message: string): Promise<boolean> {
  return showMessageBox({ message })
}

function isOfBusiness({ businessId }: SurveyEntry): boolean {
  return !!businessId && !['0', 'undefined'].includes(businessId)
}

/** What a class tells before the platform is asked. */
function hindranceOf(entry: SurveyEntry): string {
  if (!isOfBusiness(entry) || entry.from) return ''
  const isTimed = Number(entry.type) === 1
  if (isTimed && entry.start && platformNow() < entry.start) return texts.notBegun
  return !isTimed && entry.status === 7 ? texts.classClosed : ''
}

function statusText(status: SurveyStatus): string {
  return { 1: texts.unpublished, 2: texts.notStarted, 3: '', 4: texts.over, 5: texts.withdrawn }[status]
}
