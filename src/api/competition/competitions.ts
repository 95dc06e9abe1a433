import { inPath } from '@/commons/address/inPath'
import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { request } from '@/commons/request'
import type { WorkFileType } from '../files'

const root = 'api/v1/microclass'

const paths = {
  matchIndexAll: `${root}/competition/front`,
  matchIndexBanner: `${root}/competition-banner/find`,
  matchDetail: (id: string) => `${root}/competition/detail/${inPath(id)}`,
  matchSignup: `${root}/competition-regist`,
  matchCancelSignup: `${root}/competition-regist/cancel`,
}

/** How far a competition or one of its stages is: 1 not begun, 2 running, 3 over. */
export type Progress = 1 | 2 | 3

/** Times in milliseconds. */
export type Competition = {
  id: string
  name: string
  coverPath?: string
  /** Who holds it. */
  holdName?: string
  currentStatus?: Progress
  scjoinMemberCount: number
  browseTotal: number
  competitionBegin?: number
  competitionEnd?: number
}

/** What there is to win; `number` of it. */
export type Prize = {
  id: string
  name: string
  number: number
  picturePath?: string
  description?: string
}

/** A stage of a competition. What is not fixed yet is missing. */
export type Stage = {
  id: string
  name: string
  status: Progress
  startTime?: number
  worksCommitBegin?: number
  worksCommitEnd?: number
  worksJuryBegin?: number
  worksJuryEnd?: number
  resultPublish?: number
  /** The final one. Comes as true or 1. */
  isLast?: boolean | 0 | 1
  /** Its results are out. */
  isFinish?: 0 | 1
}

/** 0 waits for a decision, 1 accepted, 2 refused, 3 withdrawn by the member. */
export type Review = 0 | 1 | 2 | 3

export type SignUp = { reviewStatus: Review; /** Why it was refused. */ reviewNote?: string }

export type CompetitionDetail = {
  id: string
  name: string
  backgroundPath?: string
  holdName?: string
  scjoinMemberCount: number
  /** 1: who takes part has to sign up. */
  requireRegist?: 0 | 1
  registBegin?: number
  registEnd?: number
  /** Whoever is accepted hands in a work. */
  uploadWorksLimit?: 0 | 1
  /** 1: the results are out. */
  isFinish?: 0 | 1
  /** HTML. */
  content?: string
  competitionTypes: { id: string; name: string }[]
  /** Material that goes with it. */
  competitionCourses: { type: WorkFileType; fileId: string; name: string }[]
  competitionProcesses: Stage[]
  competitionPrizes: Prize[]
  /** The learner's own; missing before they have signed up. */
  competitionRegist?: SignUp
}

export type CompetitionBanner = { id: string; picturePath?: string; url?: string }

export function matchIndexGetAll(query: PageQuery): Promise<Page<Competition>> {
  return request.page(paths.matchIndexAll, { ...query, isRecommended: '' }, competitionOf)
}

function competitionOf(sent: Competition): Competition {
  return { ...sent, scjoinMemberCount: sent.scjoinMemberCount ?? 0, browseTotal: sent.browseTotal ?? 0 }
}

const mostBanners = 10

export async function matchIndexGetBanner(): Promise<CompetitionBanner[]> {
  return (await request.list<CompetitionBanner>(paths.matchIndexBanner)).slice(0, mostBanners)
}

/** Refused with 80100 where the learner may not see it, with 900005 where it is gone. */
export async function getMatchDetail(id: string): Promise<CompetitionDetail> {
  const sent = await request.record<CompetitionDetail>(paths.matchDetail(id))
  return {
    ...sent,
    scjoinMemberCount: sent.scjoinMemberCount ?? 0,
    competitionTypes: sent.competitionTypes ?? [],
    competitionCourses: sent.competitionCourses ?? [],
    competitionProcesses: sent.competitionProcesses ?? [],
    competitionPrizes: sent.competitionPrizes ?? [],
  }
}

export async function postMatchSignup(competitionId: string): Promise<void> {
  await request.post(paths.matchSignup, { competitionId })
}

export async function getCancelMatchSignup(competitionId: string): Promise<void> {
  // It changes something though it is a GET: no answer may come from the phone's cache.
  await request.get(paths.matchCancelSignup, { competitionId, cache: Date.now() }, { isReading: false })
}
