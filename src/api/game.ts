import { dated, JustChanged } from '@/commons/lists/justChanged'
import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { deleteQueImg, setMediaData, type QuestionMedia } from '@/commons/questionMedia'
import { promised, request } from '@/commons/request'
import { questionTypes } from './questionTypes'

const game = 'api/v1/exam/game/front'
const section = 'api/v1/exam/game-section/front'

const paths = {
  gameList: `${game}/list`,
  gameSectionList: `${game}/section-list`,
  memberInfo: `${game}/member-info`,
  gameRank: `${game}/rank-total`,
  userTotalRank: `${game}/rank-total-current-user`,
  gameSectionRank: `${game}/rank-section`,
  userRank: `${game}/rank-section-current-user`,
  gameEnter: `${section}/enter`,
  postQuestion: `${section}/next-question`,
  skipQuestion: `${section}/skip-question`,
  gameReview: `${section}/review`,
}

/* Games and their sections */

/** Practice is played in one go, a challenge has several sections. */
export const gameTypes = { practice: 0, challenge: 1 } as const
export type GameType = (typeof gameTypes)[keyof typeof gameTypes]

export type Game = { id: string; name: string; coverPath?: string; type: GameType }

export function getGameList(query: PageQuery & { type: string }): Promise<Page<Game>> {
  return request.page(paths.gameList, query)
}

export type GameSection = {
  id: string
  /** Its place in the challenge, from 0. */
  order: number
  isPassed: boolean
  /** Points for whoever passes it. */
  integral: number
}

const justPassed = new JustChanged<GameSection>()
const nameOf = ({ gameId, order }: WantedPlay): string => [gameId, order].join(' ')

/** All of them at once. */
export async function gameSectionList(id: string): Promise<GameSection[]> {
  const query = { page: 1, pageSize: 9999, id }
  const { items } = await dated(request.page<GameSection>(paths.gameSectionList, query))
  return items.map((section) => justPassed.upToDate(nameOf({ gameId: id, order: section.order }), section))
}

/** The learner has passed it just now. */
export function notePassed(section: WantedPlay): void {
  justPassed.note(nameOf(section), (passed) => ({ ...passed, isPassed: true }))
}

/* One play */

export type GameOption = {
  id: string
  /** What answers carry. */
  name: string
  /** HTML; of true or false, "1" and "0". */
  value: string
  /** 1 or 0, once the question has been answered. So is the next one. */
  isRight?: number
  isChoose?: number
}

export type GameQuestion = QuestionMedia & {
  id: string
  /** Of `questionTypes`; those that aren't answered by choosing aren't shown. */
  type: number
  /** HTML. */
  content: string
  /** In the order in which they stand on the screen. */
  questionAttrCopys: GameOption[]
}

/** Of a section, or of a practice game, whose only one is 0. */
export type WantedPlay = { gameId: string; order: number }

export type Play = WantedPlay & {
  /** The game record's: all that follows names it. */
  id: string
  questions: GameQuestion[]
  /** Seconds for each question. */
  answerTime: number
  /** Wrong answers that a challenge allows. */
  errorTimes: number
}

type SentQuestion = Omit<GameQuestion, 'mediaId' | 'mediaType'>
type SentPlay = {
  id: string
  paper?: { questions?: SentQuestion[] }
  gameSection?: Partial<Pick<Play, 'answerTime' | 'errorTimes'>>
}

const usualAnswerTime = 10

/** Begins a new play. It is asked for like a thing to read, and must not come from the phone's cache. */
export async function gameEnter({ gameId, order }: WantedPlay): Promise<Play> {
  const query = { gameId, order, cache: Date.now() }
  const { id, paper, gameSection } = await request.record<SentPlay>(paths.gameEnter, query)
  return {
    id,
    gameId,
    order,
    questions: (paper?.questions ?? []).map(questionOf),
    answerTime: gameSection?.answerTime ?? usualAnswerTime,
    errorTimes: gameSection?.errorTimes ?? 0,
  }
}

/** How the play stands after an answer. */
export type PlayAnswer = {
  /** 0: it goes on. 2: it is over, and the section is passed. */
  status: number
  rightCount: number
  errorCount: number
  /** Right answers in a row, now and at best. */
  increaseCount: number
  maxIncreaseCount: number
  integral: number
  experience: number
  paper: { questionNum: number }
  /** What was answered, with its marks. Of questions that were skipped, nothing comes. */
  question?: GameQuestion & { isRight?: number }
}

type SentAnswer = Omit<PlayAnswer, 'question'> & {
  paper: { question?: SentQuestion & { isRight?: number } }
}

/** `answer`: names of options, joined by commas; empty where time ran out. Of a repeated one, the first result counts. */
export async function postQuestion(posted: {
  gameRecordId: string
  questionId: string
  answer: string
}): Promise<PlayAnswer> {
  const answer = await promised(request.post<SentAnswer>(paths.postQuestion, posted, { isReading: true }))
  const { question } = answer.paper
  return { ...answer, question: question && { ...questionOf(question), isRight: question.isRight } }
}

export function skipQuestion(skipped: { gameRecordId: string; skipNum: number }): Promise<PlayAnswer> {
  return promised(request.post(paths.skipQuestion, skipped))
}

/** The questions of a play that is over, with their marks. */
export async function gameReview(gameRecordId: string): Promise<GameQuestion[]> {
  const { paper } = await request.record<Pick<SentPlay, 'paper'>>(paths.gameReview, { gameRecordId })
  return (paper?.questions ?? []).map(questionOf)
}

/** Sound and film stand beside the text, and "true" above "false". */
function questionOf(question: SentQuestion): GameQuestion {
  const media = setMediaData(question.content)
  const options = (question.questionAttrCopys ?? []).map((option) => ({
    ...option,
    name: String(option.name),
  }))
  if (question.type === questionTypes.trueOrFalse)
    options.sort((one, other) => Number(other.value) - Number(one.value))
  return {
    ...question,
    ...media,
    content: deleteQueImg(question.content, media.mediaId),
    questionAttrCopys: options,
  }
}

/* Players */

export type Player = { fullName?: string; headPortraitPath?: string; experience?: number }

/** The learner as a player. */
export function gameMemberInfo(): Promise<Player> {
  return request.record(paths.memberInfo)
}

export type RankedPlayer = Player & {
  rank: number
  /** In the ranking of one game: the `order` of the section that they have reached; null for who isn't ranked. */
  currentSection?: number
}

/** `type` 1: the whole firm; 2: the learner's department. With an `id`, the ranking of that challenge. */
export type RankQuery = { type: number; id?: string }

export function gameRank({ id, ...query }: PageQuery & RankQuery): Promise<Page<RankedPlayer>> {
  return id ? request.page(paths.gameSectionRank, { ...query, id }) : request.page(paths.gameRank, query)
}

/** The learner's own row in the same ranking. */
export function gameUserRank({ id, type }: RankQuery): Promise<RankedPlayer | null> {
  return id ? request.get(paths.userRank, { type, id }) : request.get(paths.userTotalRank, { type })
}
