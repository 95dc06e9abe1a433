import type { Notice } from '@/api/message'
import { inPath } from '@/commons/address/inPath'
import { ownId } from '@/commons/root'
import { itemOfAddress, type Target } from '@/store/itemOfAddress'

/** Where a notice leads. An approval opens differently while it waits for this learner. */
export type NoticeTarget = Target | { approval: string }

const typesWithTarget = [0, 1, 2, 3, 4, 5, 6, 7, 9, 10, 13]
const ofClass = 6

/** Links of notices name a page of the web edition, in any form that it has ever had. The first that fits counts. */
const targets: [words: RegExp, targetOf: (id: string, link: string) => NoticeTarget][] = [
  [/course.*preview|preview.*course/, (_id, link) => ({ approval: link.slice(link.lastIndexOf('/') + 1) })],
  [/course/, (id) => ({ kind: 'course', id })],
  [/gensee/, (id) => ({ kind: 'live', id })],
  [/subject/, (id) => ({ kind: 'subject', id })],
  [/knowledge/, (id) => ({ kind: 'knowledge', id })],
  [/exam\/mark-paper/, (id) => ({ path: `/activity/exam-markpaper/${inPath(id)}` })],
  [/exam-detail/, (id) => ({ kind: 'exam', id })],
  [/^(?!.*research).*exam\/score-detail/, (id) => ({ path: `/activity/exam/answer-records/${inPath(id)}` })],
  [/exam\/index/, (id) => ({ kind: 'exam', id })],
  [/exam\/answer-paper/, (id) => ({ path: `/activity/exam/answer-paper/${inPath(id)}` })],
  [/research/, (id) => ({ kind: 'research', id })],
  [
    /audit/,
    (id) => ({ path: `/workDetails/${inPath(id)}/null?memberId=${encodeURIComponent(ownId())}&edit=false` }),
  ],
  [/\/question\/detail/, (id) => ({ kind: 'question', id, type: '5' })],
  [/expert/, () => ({ path: '/profile/expert' })],
  [/integral-mall\/detail/, (id) => ({ path: `/integral-mall/detail/${inPath(id)}` })],
  [/class-detail/, (id) => ({ kind: 'class', id })],
  [/train-new/, (id) => ({ path: `/class/report/${inPath(id)}` })],
  [/microclass\/detail/, (id) => ({ kind: 'competition', id })],
  [/microclass\/works\/detail/, (id) => ({ kind: 'work', id, isEntry: id.includes('#1') })],
]

/** The thing that a notice is about; null where there is nothing to open. */
export function targetOfNotice({ businessId, businessType, link }: Notice): NoticeTarget | null {
  if (!businessId || !link || !typesWithTarget.includes(businessType ?? 0)) return null
  if (businessType === ofClass && !link.includes('train-new/putforward'))
    return { kind: 'class', id: businessId }
  if (businessType === ofClass) return { path: `/class/report/${inPath(businessId)}` }
  const target = targets.find(([words]) => words.test(link))
  return target ? target[1](businessId, link) : itemOfAddress(link)
}
