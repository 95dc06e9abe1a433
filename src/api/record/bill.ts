import { request } from '@/commons/request'

const paths = { studyBill: 'api/v1/profile/studyBill' }

/** What a learner has studied in a year. The platform leaves out what it has no figures for. */
export type StudyBill = {
  personInfo: PersonInfo
  totaLearningTime?: TotalTime
  learningRadar?: LearningRadar
  learningTrajectory?: Trajectory
  /** Hours in each month, from January. */
  studyMonth: number[]
  /** Topics, the dearest first. */
  interestList: string[]
  /** Hours in each hour of the day; the first one ends at one o'clock in the morning. */
  courseHour: HoursOfDay
  learningTags?: LearningTags
}

export type PersonInfo = {
  memberName: string
  /** Such as "2020-3-8". */
  firstLoginDate?: string
  companyName?: string
  /** Picture of the share card. */
  thumbnail?: string
  /** Address of the music; empty: silence. */
  backgroupMusic?: string
}

export type TotalTime = {
  /** Hours. */
  studyTotalTime: number
  /** Of a hundred colleagues, so many have studied less. */
  beatRate: number
}

/** Scores up to 100. */
export type LearningRadar = Record<
  'courseScore' | 'subjectScore' | 'examScore' | 'socialScore' | 'trainScore',
  number
>

export type Trajectory = {
  courseTotal: number
  courseDoneTotal: number
  /** Hours, as the next one. */
  avgStudyTime: number
  /** On a single day. */
  longestStudyTime: number
  /** The longest run of days with study. */
  continueStudyDay: number
}

export type HoursOfDay = { pc: number[]; app: number[] }

/** The figures behind the labels that a learner can earn: shares in percent, ranks in the firm. They may come as texts. */
export type LearningTags = Partial<
  Record<
    | 'weeklyStudyTime'
    | 'neglectSleepMeals'
    | 'maxStudyTime'
    | 'singleDayBullying'
    | 'straightAStudent'
    | 'debrisManiac'
    | 'empiricalValue'
    | 'weiZhenHanLin'
    | 'integralValue'
    | 'fabulouslyRich'
    | 'taskNum'
    | 'fedexExpress'
    | 'everyExamPass'
    | 'answerTimes'
    | 'knowAll'
    | 'askTimes'
    | 'willingToTakeAdvice'
    | 'article'
    | 'articlePer'
    | 'videoMan'
    | 'liveBroadcastMustBe',
    number | string
  > & {
    /** Set: most of the study was done on the phone. */
    equipmentType: unknown
    /** Such as "2025-03-08". */
    maxStudyDate: string
  }
>

/** As it travels: lists are JSON texts. */
export type SentBill = {
  personInfo?: Partial<PersonInfo>
  totaLearningTime?: TotalTime
  learningRadar?: LearningRadar
  learningTrajectory?: Trajectory & { studyMonthJson?: string }
  interestPreference?: string
  /** `courseHourJSON` "0": no study at all. */
  learningPeriod?: { courseHourJSON?: string }
  learningTags?: LearningTags
}

type Member = { companyId: string; memberId: string }

/** Null where the platform has made no bill of that year. */
export async function getStudyBill(member: Member, year: number): Promise<StudyBill | null> {
  const sent = await request.get<SentBill>(paths.studyBill, { ...member, year })
  const { personInfo, totaLearningTime, learningRadar, learningTrajectory, learningTags } = sent ?? {}
  if (!personInfo?.memberName) return null
  const { pc, app } = read<Partial<HoursOfDay>>(sent?.learningPeriod?.courseHourJSON) ?? {}
  return {
    personInfo: { ...personInfo, memberName: personInfo.memberName },
    totaLearningTime,
    learningRadar,
    learningTrajectory,
    studyMonth: listOf(read(learningTrajectory?.studyMonthJson)),
    interestList: listOf(read(sent?.interestPreference)),
    courseHour: { pc: listOf(pc), app: listOf(app) },
    learningTags,
  }
}

/** Undefined for a text that nobody can read. */
function read<Value>(text: string | undefined): Value | undefined {
  try {
    return text ? JSON.parse(text) : undefined
  } catch {
    return undefined
  }
}

function listOf<Item>(value: Item[] | undefined): Item[] {
  return Array.isArray(value) ? value : []
}
