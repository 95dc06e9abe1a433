import {
  editTableInfo,
  scoreEditSubmit,
  scoreSubmit,
  scoreTableInfo,
  submitFirst,
  type FilledTable,
  type ScoreTable,
  type TableTotal,
} from '@/api/competition/jury'
import { useKeptDraft, type KeptDraft } from '@/commons/drafts/useKeptDraft'
import { isRefusal } from '@/commons/failure'
import { sendOnce } from '@/commons/sendOnce'
import { deliver, giveScore, untilDelivered } from './juryScore'
import { answerRecords, givenAnswers, type TableAnswers } from './scoreTable'

export type TableVisit = {
  /** Of the work. */
  id: string
  /** Of the score table. */
  tabId: string
  /** Of the work's entry in its stage. */
  processWorksId: string
  /** False: the judge changes what they have answered before. */
  isFirst: boolean
}

/** `taken`: answers that the platform has added up, though it may not have the score yet. */
type SheetDraft = { answers: TableAnswers; taken: { records: string; total: number } | null }

/**
 * A judge fills in the score table of a work. It needs no screen. Every answer is kept on the phone until the platform
 * has the score.
 */
export class ScoreSheet {
  private constructor(
    private readonly visit: TableVisit,
    readonly table: ScoreTable,
    private readonly draft: KeptDraft<SheetDraft>,
  ) {}

  static async open(visit: TableVisit): Promise<ScoreSheet> {
    await untilDelivered()
    const { id, tabId, processWorksId, isFirst } = visit
    const draft = useKeptDraft<SheetDraft>(`score-table ${tabId} ${processWorksId || id}`, {
      answers: {},
      taken: null,
    })
    // A note for the platform: nothing here waits for it.
    if (isFirst) submitFirst(tabId, id).catch(console.warn)
    const filled = isFirst ? undefined : await findFilled(visit)
    const [table] = await Promise.all([filled ?? scoreTableInfo(tabId, id), draft.isFound])
    return new ScoreSheet(visit, table, draft)
  }

  get answers(): TableAnswers {
    return { ...givenAnswers(this.table), ...this.draft.fields.value.answers }
  }

  answer(placeId: string, answer: string): void {
    this.draft.change({ answers: { ...this.draft.fields.value.answers, [placeId]: answer } })
  }

  /** The answers first, then the total that they give. What the platform has taken isn't sent again. */
  submit(): Promise<void> {
    const { id, tabId, processWorksId } = this.visit
    const researchAnswerRecords = answerRecords(this.table, this.answers)
    const records = JSON.stringify(researchAnswerRecords)
    return deliver(this.draft, async () => {
      let { taken } = this.draft.fields.value
      if (taken?.records !== records) {
        const table = { researchQuestionaryId: tabId, researchAnswerRecords, businessId: id, id: '' }
        taken = { records, total: (await this.handIn(table, !!taken)).score }
        this.draft.change({ taken })
      }
      await giveScore({ processWorksId, score: taken.total, socreTableRecordId: tabId })
    })
  }

  /** A judge has one filled table for each work: where there is one, it is changed. */
  private async handIn(table: FilledTable, isTaken: boolean): Promise<TableTotal> {
    const known = this.table.id ?? (isTaken ? (await findFilled(this.visit))?.id : undefined)
    if (known) return scoreEditSubmit({ ...table, id: known })
    const answer = await sendOnce<TableTotal, { id: string }>({
      place: `score table ${table.researchQuestionaryId} ${table.businessId}`,
      send: () => scoreSubmit(table),
      hasArrived: async () => {
        const id = (await findFilled(this.visit))?.id
        return id ? { id } : undefined
      },
    })
    return 'score' in answer ? answer : scoreEditSubmit({ ...table, id: answer.id })
  }
}

/** The table as the judge has answered it before, if they have. */
async function findFilled({ id, tabId }: TableVisit): Promise<ScoreTable | undefined> {
  try {
    return await editTableInfo(tabId, id)
  } catch (failure) {
    if (isRefusal(failure)) return undefined
    throw failure
  }
}
