/*
 * Serves a short ranking of shared documents and recordings from a fixed list.
 */
import type { RankItem } from '@/api/home'
import type { Area } from '../index.ts'

/** Documents and recordings that members share. */
const knowledge: RankItem[] = [
  { id: 'knowledge-phrases', name: '门店常用话术.pdf', type: 2, browseCount: 940, downloadMemberCount: 210 },
  { id: 'knowledge-display', name: '橱窗陈列图集.pptx', type: 5, browseCount: 655, downloadMemberCount: 180 },
  { id: 'knowledge-claims', name: '退换货流程表.xlsx', type: 4, browseCount: 512, downloadMemberCount: 133 },
  {
    id: 'knowledge-voice',
    name: '热线录音：安抚顾客.mp3',
    type: 7,
    browseCount: 367,
    downloadMemberCount: 58,
  },
]

export const area: Area = (app) => {
  // Nothing is sorted here: the list is written in falling order of `browseCount`, from 940 to
  // 367, and an entry added to it must keep that order. A size beyond its length gives the whole
  // list.
  app.get<{ Querystring: { size: string } }>('/api/v1/course-study/knowledge/rank-browse-count', (request) =>
    knowledge.slice(0, Number(request.query.size)),
  )
}
