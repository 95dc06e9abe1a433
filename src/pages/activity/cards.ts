/*
 * Turns the rows of activities, exams, surveys, evaluations, classes and broadcasts into one card
 * shape, so that a list can show them alike. Each function picks the state, facts, times and next
 * step of its kind; an exam's state comes from the platform's clock, those of the other kinds from
 * status numbers. Something a row lacks is either left out or becomes an empty string, so whoever
 * shows a card must expect both. `sortList` stands apart: it orders broadcast rows before they
 * become cards.
 */
import type { Activity, Assessment, ClassRow, ExamRow, LiveRow, SurveyRow } from '@/api/activity'
import { classStatusText } from '@/commons/i18n/classTerms'
import { studyTerms } from '@/commons/i18n/studyTerms'
import { checkMinute, dateMinute, type Time } from '@/commons/time'
import { platformNow } from '@/commons/time/platformClock'
import { isHeldElsewhere } from '@/store/class/enterClass'
import { useResearchStore } from '@/store/survey/research'
import { activityStrings as texts } from './i18n'

/** What a row tells of an activity, whatever its kind. */
export type ActivityCard = {
  name: string
  /**
   * Missing where the row's status has no wording. A state without `look` is shown by its text
   * alone, for example one that hasn't begun.
   */
  state?: { text: string; look?: 'running' | 'onAir' | 'done' | 'over' }
  facts?: string[]
  /** Each stays on one line. */
  times?: string[]
  /** The one thing to do now. */
  todo?: string
}

type Look = NonNullable<ActivityCard['state']>['look']

/** A row of the activity page. There, its place tells the state. */
export function cardOfActivity(activity: Activity): ActivityCard {
  const { kind, name, startTime, endTime, estimateDuration = 0 } = activity
  const begin = dateMinute(startTime, true)
  // 90 minutes give "1h30min" and 0 give "0h0min". The text is never empty, so the filter below
  // always keeps it.
  const length = `${Math.floor(estimateDuration / 60)}h${estimateDuration % 60}min`
  const times = kind === 'live' ? [texts.begins(begin), length] : [begin, dateMinute(endTime, true)]
  return { name, times: times.filter(Boolean) }
}

export function cardOfExam({ name, joinNumber = 0, credit, startTime, endTime }: ExamRow): ActivityCard {
  const now = platformNow()
  // A missing start counts as begun and a missing end as not over, so an exam without times is
  // running. Both limits belong to the exam: at the very start or end it still runs.
  const phase = startTime && now < startTime ? 'notBegun' : endTime && now > endTime ? 'over' : 'running'
  // `phase` also serves as the look, except for "notBegun", which is no look. Credit comes in
  // hundredths, so 250 reads as 2.5; zero or none leaves an empty fact.
  return {
    name,
    state: { text: texts.res[phase], look: phase === 'notBegun' ? undefined : phase },
    facts: [texts.act.joinNumber(joinNumber), credit ? studyTerms.credits(credit / 100) : ''],
    times: period(startTime, endTime),
    todo: phase === 'running' ? texts.enter : undefined,
  }
}

export function cardOfSurvey({ name, status, joinNumber = 0, startTime, endTime }: SurveyRow): ActivityCard {
  // Only these three numbers have a state. A missing status is looked up as 0 and finds none, so
  // the card shows no state.
  const states: Partial<Record<number, ActivityCard['state']>> = {
    2: { text: texts.res.notBegun },
    3: { text: texts.res.running, look: 'running' },
    4: { text: texts.res.over, look: 'over' },
  }
  // Without a start time the spread adds nothing: the card then has neither `facts` nor `times`,
  // so the number of participants is missing, too.
  return {
    name,
    state: states[status ?? 0],
    ...(startTime && { facts: [texts.act.joinNumber(joinNumber)], times: period(startTime, endTime) }),
    todo: status === 3 ? texts.enter : undefined,
  }
}

export function cardOfAssessment(assessment: Assessment): ActivityCard {
  const { businessName, required, activityStatus = 0, attributionActivitiesName, startTime } = assessment
  // The platform may still count.
  const isJustDone = useResearchStore().hasJustAnswered(assessment.businessId, assessment.ownerId ?? '')
  // Either source is enough: an answer just given on this device counts before the platform
  // reports `finishStatus` 1. This one value decides the text, the look and whether there is still
  // something to do.
  const isDone = isJustDone || assessment.classStudentActivityProgress?.finishStatus === 1
  const { iscompulsory } = texts.res
  // The state appears only for activity statuses 1 to 3. `required` is compared with `undefined`
  // because 0 is a valid value: it picks the first word, elective, and 1 picks required.
  return {
    name: businessName,
    state: [1, 2, 3].includes(activityStatus)
      ? { text: texts.classList.finishStatus[isDone ? 1 : 0]!, look: isDone ? 'done' : undefined }
      : undefined,
    facts: [required === undefined ? '' : iscompulsory[required]!, attributionActivitiesName ?? ''],
    times: startTime ? period(startTime, assessment.endTime) : [],
    todo: isDone ? undefined : texts.enter,
  }
}

/** In the plain list, or among a learning path's classes: those joined, or those open to the learner. */
export function cardOfClass(row: ClassRow, list: 'all' | 'joined' | 'offered' = 'all'): ActivityCard {
  const { className, status = 0, organization, startTime, endTime, finishStatus = 0 } = row
  const { classStartTime, courseStartTime, completionStatus, finishStatus: done } = texts.classList
  const text = classStatusText(status)
  // Statuses 2, 3 and 5 look running and those from 7 up look over; 0, 1, 4 and 6 stay plain.
  const look: Look = [2, 3, 5].includes(status) ? 'running' : status > 6 ? 'over' : undefined
  const courseStart = courseStartTime + dateMinute(startTime)
  // Entering is offered only at status 5, and not for a class held elsewhere. The times of all
  // three lists are built and `list` picks one.
  return {
    name: className,
    state: text ? { text, look } : undefined,
    facts: [organization?.name ?? ''],
    todo: status === 5 && !isHeldElsewhere(row) ? texts.enter : undefined,
    times: {
      all: period(startTime, endTime),
      joined: [courseStart, completionStatus + done[finishStatus]],
      offered: [classStartTime + dateMinute(row.classStartTime), courseStart],
    }[list],
  }
}

export function cardOfLive({ subject, status = 0, startTime, estimateDuration = 0 }: LiveRow): ActivityCard {
  // The cast admits numbers outside 0 to 4: they yield `undefined`, and the card then has no
  // state. A missing status counts as 0, which does have a text.
  const text = (texts.gensee.status as Partial<Record<number, string>>)[status]
  const looks: Partial<Record<number, Look>> = { 2: 'onAir', 3: 'over', 4: 'done' }
  return {
    name: subject,
    state: text ? { text, look: looks[status] } : undefined,
    times: [dateMinute(startTime), checkMinute(estimateDuration)],
    todo: status === 2 ? texts.watch : undefined,
  }
}

/** Running broadcasts, then those to come, then those of which courses were made, then the other ones. */
export function sortList(broadcasts: LiveRow[]): LiveRow[] {
  // Status 4, a recording, shares rank 1 with the broadcasts to come. Among the finished ones, a
  // `courseNumber` of 2 gives rank 2, while 0 or none gives rank 3.
  const rank = ({ status, courseNumber }: LiveRow): number =>
    status === 2 ? 0 : status !== 3 ? 1 : courseNumber ? 2 : 3
  // `sort` works in place, so the copy keeps the caller's array as it was. Rows of equal rank keep
  // the order in which they came.
  return [...broadcasts].sort((one, other) => rank(one) - rank(other))
}

/**
 * There are always two entries, start before end, with nothing filtered out.
 */
function period(start: Time, end: Time): string[] {
  return [dateMinute(start), dateMinute(end)]
}
