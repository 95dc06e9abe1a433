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
import { worksDeatil } from '@/api/competition/works'
import { useKeptDraft, type KeptDraft } from '@/commons/drafts/useKeptDraft'
import { isNone } from '@/commons/failure'
import { sendInOrder, sendOnce } from '@/commons/sendOnce'
import { deliverScore, giveScore, untilScoreDelivered } from './juryScore'
import { answerRecords, earlierAnswers, type TableAnswers } from './scoreTable'

export type TableVisit = {
  /** Of the work. */
  id: string
  /** Of the score table. */
  tabId: string
  /** Of the work's entry in its stage; an address alone doesn't tell it. */
  processWorksId: string
  /** False: the judge changes what they have answered before. */
  isFirst: boolean
}

type SheetDraft = {
  answers: TableAnswers
  /** Answers for which the platform has told the total. It may still not have the score itself. */
  taken: { records: string; total: number } | null
  /** The filled table that these answers change; empty: they are the first. */
  changes: string
}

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

  static async open(asked: TableVisit): Promise<ScoreSheet> {
    const { id, tabId } = asked
    const processWorksId = asked.processWorksId || ((await worksDeatil(id)).processWorks?.id ?? '')
    // The page that leads here may be older than the judge's last score.
    const isFirst = !(await untilScoreDelivered(processWorksId)) && asked.isFirst
    const visit = { id, tabId, processWorksId, isFirst }
    const draft = useKeptDraft<SheetDraft>(`score-table ${tabId} ${processWorksId || id}`, {
      answers: {},
      taken: null,
      changes: '',
    })
    // A note for the platform: nothing here waits for it.
    if (isFirst) submitFirst(tabId, id).catch(console.warn)
    const filled = isFirst ? undefined : await findFilled(visit)
    const [table] = await Promise.all([filled ?? scoreTableInfo(tabId, id), draft.isFound])
    const changes = table.id ?? ''
    // What was begun here and finished on another phone is older than what the platform has.
    if (draft.fields.value.changes !== changes) draft.begin({ answers: {}, taken: null, changes })
    return new ScoreSheet(visit, table, draft)
  }

  get answers(): TableAnswers {
    return { ...earlierAnswers(this.table), ...this.draft.fields.value.answers }
  }

  answer(placeId: string, answer: string): void {
    this.draft.change({ answers: { ...this.draft.fields.value.answers, [placeId]: answer } })
  }

  /** The answers first, then the total that they give. What the platform has taken isn't sent again. */
  submit(): Promise<void> {
    const { id, tabId, processWorksId } = this.visit
    const researchAnswerRecords = answerRecords(this.table, this.answers)
    const records = JSON.stringify(researchAnswerRecords)
    return deliverScore(processWorksId, this.draft, async () => {
      let { taken } = this.draft.fields.value
      if (taken?.records !== records) {
        const table = { researchQuestionaryId: tabId, researchAnswerRecords, businessId: id, id: '' }
        taken = { records, total: (await this.handIn(table, !!taken)).score }
        this.draft.change({ taken })
      }
      await giveScore({ processWorksId, score: taken.total, socreTableRecordId: tabId })
    })
  }

  /** A judge has one filled table for each work. Where there is one already, it is changed. */
  private async handIn(table: FilledTable, isTaken: boolean): Promise<TableTotal> {
    const known = this.table.id ?? (await this.findKnown(isTaken))
    if (known) return changeTable({ ...table, id: known })
    const answer = await sendOnce<TableTotal, { id: string }>({
      place: `score table ${table.researchQuestionaryId} ${table.businessId}`,
      send: () => scoreSubmit(table),
      hasArrived: async () => {
        const id = (await findFilled(this.visit))?.id
        return id ? { id } : undefined
      },
    })
    return 'score' in answer ? answer : changeTable({ ...table, id: answer.id })
  }

  /** The judge may have filled the table in on another phone since the work was opened here. */
  private async findKnown(isTaken: boolean): Promise<string | undefined> {
    const { id, isFirst } = this.visit
    const isFilled = isTaken || !isFirst || (await worksDeatil(id)).worksJury?.score != null
    return isFilled ? (await findFilled(this.visit))?.id : undefined
  }
}

function changeTable(table: FilledTable): Promise<TableTotal> {
  return sendInOrder(`score table ${table.id}`, table, () => scoreEditSubmit(table))
}

/** The table as the judge has answered it before, if they have. */
async function findFilled({ id, tabId }: TableVisit): Promise<ScoreTable | undefined> {
  try {
    const table = await editTableInfo(tabId, id)
    return table.dimensions.length ? table : undefined
  } catch (failure) {
    if (isNone(failure)) return undefined
    throw failure
  }
}
