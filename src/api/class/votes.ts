import { request } from '@/commons/request'
import type { Page } from '@/commons/lists/usePagedList'
import { classPaths as paths } from './paths'
import { wholeList } from '../wholeList'
import { withTextId } from '../withTextId'

/** 1 not published, 2 not open yet, 3 open, 4 over, 5 withdrawn, 6 being published. */
export type VoteStatus = 1 | 2 | 3 | 4 | 5 | 6

/** Times are milliseconds. */
export type ClassVote = {
  id: string
  name: string
  status: VoteStatus
  publishMember?: { fullName: string }
  joinNumber: number
  endTime: number
}

/** Before anybody has voted, there may be no number. */
const voteOf = (vote: ClassVote): ClassVote => ({ ...withTextId(vote), joinNumber: vote.joinNumber ?? 0 })

export type VoteQuestion = {
  /** Set by the platform. */
  id?: string
  content: string
  /** 1 single choice, 2 multiple choice. */
  type: 1 | 2
  /** 0: as many as somebody likes. */
  maxChoice: number
  questionAttrs: VoteOption[]
}

export type VoteOption = {
  /** What answers carry; unique in its question. */
  name: number
  /** HTML. */
  value: string
  type: 1
  /* In results */
  selectCount?: number
  selectPercent?: number
}

/** What was chosen: names of options, joined by commas. */
export type VoteAnswer = { questionId: string; answer: string }

export type VotePaper = { name: string; joinNumber: number; questions: VoteQuestion[] }

type PaperAnswer = Partial<Omit<VotePaper, 'questions'>> & {
  dimensions?: { questions?: VoteQuestion[] }[]
  researchAnswerRecordMaps?: { researchAnswerRecords?: VoteAnswer[] }[]
}

function paperOf(answer: PaperAnswer | null | undefined): VotePaper {
  return {
    name: answer?.name ?? '',
    joinNumber: answer?.joinNumber ?? 0,
    questions: answer?.dimensions?.[0]?.questions ?? [],
  }
}

/* Those who vote */

export function getFrontyVoteList(classId: string, page: number, pageSize = 10): Promise<Page<ClassVote>> {
  return request.page(paths.frontVoteList, { businessId: classId, page, pageSize }, voteOf)
}

/** `status` 1: the learner has voted; `id` leads to what they chose. */
export type VoteRecord = { id?: string; status?: number }

export async function getUserRecord(voteId: string, classId: string): Promise<VoteRecord> {
  const query = { voteId, businessId: classId, clientType: 1 }
  return (await request.get<VoteRecord>(paths.userRecord, query)) ?? {}
}

export async function getanswerQuestion(voteId: string, classId: string): Promise<VotePaper> {
  const answer = await request.get<{ researchQuestionary?: PaperAnswer }>(paths.answerQuestion, {
    voteId,
    businessId: classId,
  })
  return paperOf(answer?.researchQuestionary)
}

export async function postSubmitVote(voteId: string, classId: string, answers: VoteAnswer[]): Promise<void> {
  const vote = { voteId, businessId: classId, researchAnswerRecords: JSON.stringify(answers) }
  await request.post(paths.submitVote, vote)
}

/** The results, with the learner's own answers. */
export async function getUserRecordDetail(
  researchRecordId: string,
): Promise<VotePaper & { answers: VoteAnswer[] }> {
  const answer = await request.get<{ researchQuestionary?: PaperAnswer }>(paths.userRecordDetail, {
    researchRecordId,
  })
  const paper = answer?.researchQuestionary
  return {
    ...paperOf(paper),
    answers: paper?.researchAnswerRecordMaps?.[0]?.researchAnswerRecords ?? [],
  }
}

/* Who has them vote */

export function getVoteList(classId: string, page: number, pageSize = 10): Promise<Page<ClassVote>> {
  return request.page(paths.voteList, { businessId: classId, page, pageSize }, voteOf)
}

export function getAllVotes(classId: string): Promise<ClassVote[]> {
  return wholeList((page, pageSize) => getVoteList(classId, page, pageSize))
}

/** A vote as its author writes it. */
export type VoteForm = { id?: string; name: string; endTime: number; questions: VoteQuestion[] }

export async function createVote(classId: string, vote: VoteForm): Promise<void> {
  await request.post(paths.createVote, bodyOf(classId, vote))
}

export async function updateVote(classId: string, vote: VoteForm & { id: string }): Promise<void> {
  await request.put(paths.vote(vote.id), { ...bodyOf(classId, vote), id: vote.id })
}

function bodyOf(classId: string, { name, endTime, questions }: VoteForm): object {
  const named = questions.map((question) => ({ ...question, checkname: typeNames[question.type] }))
  const dimensions = JSON.stringify([{ questions: named }])
  return { name, endTime, isPublish: 3, sourceType: 4, businessId: classId, dimensions }
}

/** The platform's own words, whatever language the author reads. */
const typeNames = { 1: '单选', 2: '多选' }

export async function getVoteDetail(id: string): Promise<VoteForm & { id: string }> {
  const answer = await request.record<PaperAnswer & { endTime: number }>(paths.vote(id))
  return { id, name: answer.name ?? '', endTime: answer.endTime, questions: paperOf(answer).questions }
}

export async function deleteVotelist(id: string): Promise<void> {
  await request.delete(paths.vote(id))
}

export async function endVote(id: string): Promise<void> {
  await request.put(paths.endVote(id), { id })
}

/** It tells what was chosen, not by how many: whoever votes answers every question. */
export async function getsummaryDetail(voteId: string): Promise<VotePaper> {
  const paper = paperOf(
    await request.get<PaperAnswer>(paths.summaryDetail, { researchQuestionaryId: voteId }),
  )
  return { ...paper, joinNumber: Math.max(paper.joinNumber, ...paper.questions.map(votersOf)) }
}

/** Of a multiple choice at least as many. */
function votersOf({ type, questionAttrs }: VoteQuestion): number {
  const counts = questionAttrs.map(({ selectCount = 0 }) => selectCount)
  return type === 1 ? counts.reduce((sum, count) => sum + count, 0) : Math.max(0, ...counts)
}
