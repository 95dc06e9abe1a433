import {
  getJudgeDownload,
  getKnowledgeGrade,
  setKnowledgeDownCount,
  type Knowledge,
  type KnowledgeRow,
} from '@/api/knowledge'
import { Setback } from '@/commons/failure'
import { maskHere } from '@/commons/loadingMask'
import { showMessageBox } from '@/commons/messageBox'
import { useKnowledgeStore } from '@/store/knowledge/knowledge'
import { bookOnce, findPaid } from '@/store/points/bookOnce'
import { knowledgeStrings as texts } from './i18n'

/**
 * Books a download with the platform, and asks before it costs points: once an item. Rejects when the learner can't pay
 * or doesn't want to. `isWanted` is false once they have left the screen where they tapped: nobody is asked elsewhere.
 */
export async function payForDownload(
  { id, integral: cost = 0 }: Knowledge,
  isWanted: () => boolean,
): Promise<void> {
  const download = {
    place: `download ${id}`,
    send: () => setKnowledgeDownCount(id),
    hasArrived: () => getJudgeDownload(id),
  }
  const count = (): void => useKnowledgeStore().UPDATE_KNOWLEDGE_LIST_ITEM({ id, next: countDownload })

  const underMask = maskHere()
  if (cost > 0 && !(await underMask(() => findPaid(download)))) {
    const points = Math.trunc(await underMask(getKnowledgeGrade))
    if (!isWanted()) throw new Setback()
    await agreeOn(cost, points)
    await underMask(() => bookOnce(download))
    count()
  } else {
    // What costs nothing is only counted: nobody waits for that.
    download.send().then(count, console.warn)
  }
}

async function agreeOn(cost: number, points: number): Promise<void> {
  if (points < cost) {
    await showMessageBox({ message: texts.knowledgeMsg1 })
    throw new Setback()
  }
  const message = texts.knowledgeMsg2 + cost + texts.knowledgeMsg3
  if (!(await showMessageBox({ message, cancel: true }))) throw new Setback()
}

function countDownload(row: KnowledgeRow): void {
  row.downloadMemberCount = (row.downloadMemberCount ?? 0) + 1
}
