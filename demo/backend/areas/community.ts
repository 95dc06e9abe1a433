import { randomUUID } from 'node:crypto'
import type { RankItem } from '@/api/home'
import type { Area } from '../index.ts'
import { oneOf, type ById } from '../lists.ts'
import { perMember } from '../perMember.ts'

const root = '/api/v1/ask-bar'

const questions: RankItem[] = [
  '顾客说“再看看”，你会怎么接话？',
  '收银机断网时怎么登记订单？',
  '灭火器压力指针偏黄，需要报修吗？',
  '新同事第一周最需要什么帮助？',
  '有没有好用的交接班清单？',
  '会员积分多久到账？',
].map((title, index) => ({ id: `question-${index + 1}`, title }))

/** Questions and answers, and the topics that members follow. */
export const area: Area = (app, { sessions }) => {
  const followsOf = perMember(() => [{ id: 'follow-store', businessId: 'topic-store' }])
  app.get<{ Querystring: { size: string } }>(`${root}/question/home-hot`, (request) =>
    questions.slice(0, Number(request.query.size)),
  )
  app.get<ById>(`${root}/question/:id`, (request) => ({ ...oneOf(questions, request.params.id), type: 1 }))
  app.get(`${root}/attention/is-attention-by-topics`, (request) => followsOf(sessions.memberOf(request)))
  app.post<{ Body: { businessId: string } }>(`${root}/attention`, (request) => {
    const follow = { id: `follow-${randomUUID()}`, businessId: request.body.businessId }
    followsOf(sessions.memberOf(request)).push(follow)
    return follow
  })
  app.delete<ById>(`${root}/attention/:id`, (request) => {
    const follows = followsOf(sessions.memberOf(request))
    follows.splice(follows.indexOf(oneOf(follows, request.params.id)), 1)
    return { result: 1 }
  })
}
