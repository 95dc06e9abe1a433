import type { Area } from '../index.ts'
import type { ById } from '../lists.ts'
import { perMember } from '../perMember.ts'

const templates = [
  { code: 'bar', content: '这门内容讲得很清楚，推荐给大家，学完一起聊聊。' },
  { code: 'weibo', content: '我在Orvane学堂学到了新东西，分享给你。' },
]

/** What learners have shared, and the words that the firm gives them for it. */
export const area: Area = (app, { company, sessions }) => {
  const sharesOf = perMember((): Record<string, string>[] => [])

  app.post<{ Body: Record<string, string> }>('/api/v1/course-study/course-front/count-share', (request) => {
    sharesOf(sessions.memberOf(request)).push({ ...request.body })
    return {}
  })
  app.put<ById>('/api/v1/exam/research-activity/share/:id', (request) => {
    sharesOf(sessions.memberOf(request)).push({ researchId: request.params.id })
    return {}
  })
  app.get('/api/v1/system/operation/share/getByCode/', () => templates)

  /* Where shared cards lead: to the page of their kind, or to a screen of the app, which lies in /app/wechat. */

  app.get('/app/share/', (_request, reply) =>
    reply.type('text/html').send(sharePage(company.organization.id)),
  )
  app.get<{ Params: { '*': string } }>('/app/wechat/*', (request, reply) => {
    const [, query = ''] = /(\?.*)$/.exec(request.url) ?? []
    return reply.redirect(`/${request.params['*']}${query}`)
  })

  /** For tests: everything that a member has shared. */
  app.get<{ Querystring: { account: string } }>('/demo-backend/shares', (request) =>
    sharesOf(company.findMember(request.query.account)!),
  )
}

/** What a shared thing is on its page, and in the links that the app follows. */
const kindsOfPages = {
  courseDetials: 1,
  subjectDetail: 2,
  knowledgeDetail: 11,
  genseeDetail: 5,
  researchDetials: 4,
}

function sharePage(firmId: string): string {
  return `<!doctype html><meta charset="utf-8"><title>Orvane学堂</title><script>
const [, page, query] = /^#\\/(\\w+)[^?]*\\??(.*)/.exec(location.hash) ?? []
const businessType = ${JSON.stringify(kindsOfPages)}[page]
const businessId = new URLSearchParams(query).get('id')
const link = new URLSearchParams({ organization: '${firmId}', businessType, businessId })
location.replace('/' + (businessType ? '#/qrScan?' + link : location.hash))
</script>`
}
