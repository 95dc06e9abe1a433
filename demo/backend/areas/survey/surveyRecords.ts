/*
 * Keeps each member's survey entries in memory and derives figures from them. `entryOf` finds or
 * makes an entry, and `find`, `deedOf`, `joinNumberOf` and `finish` go through it, since making
 * one may also fill in answers from the past. `answer` changes the entry in place, so later
 * lookups see it. `withShares` stands apart from the store and mixes a member's answers with
 * invented ones for the strangers counted in `viewNumber`.
 */
import type { BusinessRecord, GivenAnswer, SurveyDimension, SurveyOption, SurveyRecord } from '@/api/survey'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { perMember } from '../../perMember.ts'
import type { DeedBook } from '../record/deeds.ts'
import { isNewcomer } from '../record/past.ts'
import { createSurveys, type Survey } from './surveys.ts'

/** How a member stands with a survey, or with their paper about one lecturer. */
export type Entry = SurveyRecord &
  BusinessRecord & { survey: Survey; answers?: GivenAnswer[]; answeredAt?: number }

export type SurveyRecords = DeedBook<Survey> & {
  /**
   * Gives the same object on each call, which callers rely on when they compare entries.
   */
  entryOf: (member: DemoMember, survey: Survey, lecturerId?: string) => Entry
  find: (member: DemoMember, recordId: string) => Entry | undefined
  answer: (entry: Entry, answers: GivenAnswer[], at?: number) => void
  joinNumberOf: (member: DemoMember, survey: Survey) => number
}

/** What members have answered: each survey once, and an evaluation once for each lecturer. */
export function createSurveyRecords({ of }: Demo): SurveyRecords {
  const surveys = of(createSurveys)
  const entriesOf = perMember(() => new Map<string, Entry>())

  const answer: SurveyRecords['answer'] = (entry, answers, at = Date.now()) =>
    void Object.assign(entry, { answers, status: 1, answeredAt: at })

  function entryOf(member: DemoMember, survey: Survey, lecturerId = ''): Entry {
    const entries = entriesOf(member)
    const id = `record-${survey.id}-${lecturerId || 'own'}`
    const known = entries.get(id)
    if (known) return known
    const entry: Entry = {
      id,
      status: 0,
      researchQuestionaryId: survey.id,
      researchQuestionary: { status: survey.status },
      ...(lecturerId && { businessId: lecturerId }),
      survey,
    }
    // Past answers are dated midway between the start and the end, or now if the end is still
    // ahead: a survey from three days ago to fourteen days ahead gives a day and a half ago.
    // Newcomers begin unanswered.
    if (survey.past && !isNewcomer(member))
      answer(entry, survey.past, (survey.startTime + Math.min(survey.endTime, Date.now())) / 2)
    entries.set(id, entry)
    return entry
  }

  return {
    entryOf,
    answer,
    // The member's own entries are made first, so their ids are known even if never asked for. One
    // about a lecturer is found only after `entryOf` was called for that lecturer.
    find: (member, recordId) => {
      // A link may come before anything else.
      for (const survey of surveys) entryOf(member, survey)
      return entriesOf(member).get(recordId)
    },
    joinNumberOf: (member, survey) => survey.viewNumber + (entryOf(member, survey).answers ? 1 : 0),
    deedOf: (member, survey) => {
      // Called for its effect: it fills in past answers before the times are read.
      entryOf(member, survey)
      const times = [...entriesOf(member).values()]
        .filter((entry) => entry.survey === survey)
        .flatMap(({ answeredAt }) => answeredAt ?? [])
      // `Math.max` of nothing would be -Infinity. In an evaluation, one answered paper is enough
      // to get past this, even while those about other lecturers are open.
      if (!times.length) return { finishStatus: 0 }
      const at = Math.max(...times)
      return { finishStatus: 2, begunAt: Math.min(...times), lastAt: at, finishedAt: at }
    },
    finish: (member, survey, at) => answer(entryOf(member, survey), firstChoices(survey), at),
  }
}

type Question = NonNullable<SurveyDimension['questions']>[number]
type Place = { id: string; questionAttrs?: SurveyOption[] }

const questionsOf = ({ dimensions }: Survey): Question[] =>
  dimensions.flatMap(({ questions = [] }) => questions)

/** Somebody who is content. */
const firstChoices = (survey: Survey): GivenAnswer[] =>
  questionsOf(survey)
    .flatMap((question): Place[] => question.subs ?? [question])
    .filter(({ questionAttrs }) => questionAttrs?.length)
    .map(({ id }) => ({ questionId: id, answer: '0' }))

/**
 * The paper with what everybody has chosen: of the strangers fewer for each further option, and the member's own
 * answers.
 */
export function withShares({ dimensions, viewNumber }: Survey, answers: GivenAnswer[]): SurveyDimension[] {
  const chosenIn = (id: string): string[] =>
    answers.find(({ questionId }) => questionId === id)?.answer?.split(',') ?? []
  const shared = <T extends Place>(place: T): T => {
    const { questionAttrs: options = [] } = place
    if (!options.length) return place
    const chosen = chosenIn(place.id)
    // Each option weighs twice the next: three options give 4, 2 and 1, out of 7. With 212
    // strangers and the member on the second, the counts are about 121.1, 61.6 and 30.3 out of
    // 213. `upTo` makes 57, 86 and 100 of them, so the shares are 57, 29 and 14.
    const weights = options.map((_, index) => 2 ** (options.length - index - 1))
    const sum = 2 ** options.length - 1
    const counts = options.map(
      ({ name }, index) => (viewNumber * weights[index]!) / sum + (chosen.includes(String(name)) ? 1 : 0),
    )
    // The member counts once however many options they chose, so a multiple choice may add up to
    // more than a hundred.
    const all = viewNumber + (chosen.length ? 1 : 0)
    // Rounded so that a single choice adds up to a hundred.
    const upTo = (place: number): number =>
      Math.round((counts.slice(0, place).reduce((one, other) => one + other, 0) / all) * 100)
    return {
      ...place,
      questionAttrs: options.map((option, index) => ({
        ...option,
        selectPercent: upTo(index + 1) - upTo(index),
      })),
    }
  }
  // A matrix has its options in the rows, so `shared` runs on these too and leaves the question
  // itself as it was.
  return dimensions.map(({ questions = [], ...dimension }) => ({
    ...dimension,
    questions: questions.map((question) => ({ ...shared(question), subs: question.subs?.map(shared) })),
  }))
}
