import { inPath } from '@/commons/address/inPath'
import type { Page, PageQuery } from '@/commons/lists/usePagedList'
import { promised, request } from '@/commons/request'

const judges = 'api/v1/profile/judges'
const paths = {
  judgesList: `${judges}/judgesList`,
  scoreTableInfo: `${judges}/scoreTableInfo`,
  editTableInfo: `${judges}/editTableInfo`,
  submitFirst: `${judges}/submitFirst`,
  scoreSubmit: `${judges}/scoreSubmit`,
  markScore: 'api/v1/microclass/works-jury/mark-score',
}

/* What the learner judges */

/** A work that the learner has to score. */
export type JudgedWork = {
  /** Of the work. */
  id: string
  worksInfo: { id: string; name: string }
  /** `score` in hundredths of a point; null until the learner has given one. 0 is a score. */
  worksJury: { score: number | null }
  member?: { fullName?: string }
  competitionInfo?: { name?: string }
}

/** `isScored` "0": not yet by this judge, "1": by them. `name` of the work or of its competition. */
export function getJudgesList(
  query: PageQuery & { name: string; isScored: '' | '0' | '1' },
): Promise<Page<JudgedWork>> {
  return request.page(
    paths.judgesList,
    query,
    ({ worksJury, ...work }: Omit<JudgedWork, 'id' | 'worksJury'> & Partial<JudgedWork>): JudgedWork => ({
      ...work,
      id: work.worksInfo.id,
      worksJury: { score: worksJury?.score ?? null },
    }),
  )
}

/* Score tables */

/** `score` in hundredths of a point. */
export type TableOption = { name: string | number; value: string; score?: number }

/** Where a judge chooses an option, or writes: a question, or a row of a matrix. */
export type TablePlace = {
  id: string
  /** HTML of a question, plain text of a row. */
  content: string
  questionAttrs?: TableOption[]
  /** What the judge has answered before: the option's `name`, or a text. */
  choose?: string | number
  score?: number
}

/** 1 single choice, 5 in own words, 9 matrix; nothing else is asked. */
export type TableQuestion = TablePlace & { type: number; subs?: TablePlace[] }

export type ScoreTable = {
  /** Of what the judge has answered before; a blank table has none. */
  id?: string
  dimensions: { id: string; name?: string; questions: TableQuestion[] }[]
}

type TableAnswer = {
  id?: string
  researchQuestionary?: {
    dimensions?: { id: string; name?: string; questions?: TableQuestion[] }[]
  } | null
} | null

/** The blank table. `businessId`: of the work. */
export async function scoreTableInfo(researchQuestionaryId: string, businessId: string): Promise<ScoreTable> {
  const { dimensions } = tableIn(
    await request.get(paths.scoreTableInfo, { researchQuestionaryId, businessId }),
  )
  return { dimensions }
}

/** The table as this judge has answered it for the work; without an `id`, they haven't. */
export async function editTableInfo(researchId: string, businessId: string): Promise<ScoreTable> {
  return tableIn(await request.record(paths.editTableInfo, { researchId, businessId }))
}

function tableIn(answer: TableAnswer): ScoreTable {
  const dimensions = answer?.researchQuestionary?.dimensions ?? []
  return {
    id: answer?.id,
    dimensions: dimensions.map(({ questions, ...dimension }) => ({
      ...dimension,
      questions: (questions ?? []).map((question) => ({ ...question, type: Number(question.type) })),
    })),
  }
}

/** Tells that this judge begins with the table. */
export function submitFirst(researchId: string, businessId: string): Promise<unknown> {
  return request.get(paths.submitFirst, { researchId, businessId }, { isReading: false })
}

/** `answer`: the option's `name`, or the text. `questionId`: of the question, or of the matrix row. */
export type TableAnswerRecord = { answer: string | number; score: number; questionId: string }

export type FilledTable = {
  researchQuestionaryId: string
  researchAnswerRecords: TableAnswerRecord[]
  businessId: string
  /** Of what was answered before; empty the first time. */
  id: string
}

/** In hundredths of a point, as the platform adds the answers up. */
export type TableTotal = { score: number }

export function scoreSubmit(table: FilledTable): Promise<TableTotal> {
  return promised(request.post(paths.scoreSubmit, formOf(table)))
}

export function scoreEditSubmit(table: FilledTable): Promise<TableTotal> {
  return promised(request.put(`${paths.scoreSubmit}/${inPath(table.id)}`, formOf(table)))
}

const formOf = ({ researchAnswerRecords, ...table }: FilledTable): object => ({
  ...table,
  researchAnswerRecords: JSON.stringify(researchAnswerRecords),
})

/**
 * The judge's score for a work in its stage, in hundredths of a point. It replaces the one that this judge gave before.
 */
export async function juryMarkScore(mark: {
  processWorksId: string
  score: number
  /** Of the score table. */
  socreTableRecordId?: string
}): Promise<void> {
  // Phones may answer a repeated GET themselves: 8, then 9, then 8 again would stay 9.
  const options = { isReading: false, text: true }
  await promised(request.get(paths.markScore, { ...mark, cache: Date.now() }, options))
}
