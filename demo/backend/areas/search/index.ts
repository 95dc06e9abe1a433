/*
 * Serves the search, the lists of hot topics, the scripted assistant and a speech endpoint with
 * its tokens. A search filters the raw list, puts matches in the name first, cuts out a page and
 * only then turns text into HTML. For speech, a token must be fetched first, and its remaining
 * replies are kept in a map that both handlers share.
 */
import type { AssistantConfig, DialogueTurn, Hit } from '@/api/search'
import type { Area } from '../../index.ts'
import { pageOf, type Paged } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { botId, replyTo, skills } from './assistant.ts'
import { findable } from './hits.ts'

const courseStudy = '/api/v1/course-study'
const assistant = '/api/v1/assistant/unit20'

type Search = Paged & { Querystring: { keyword?: string; type?: string; labelId?: string } }

/** The search across all areas, its labels, and the assistant that can be spoken to. */
export const area: Area = (app, demo) => {
  const { company, files, sessions } = demo
  app.get<Search>('/api/v1/help-center/indexSearch', (request) => {
    const { type = '0', labelId } = request.query
    const words = request.query.keyword?.trim() ?? ''
    // '1,2' becomes [1, 2]. A 0 anywhere means every kind, and so does an empty `type`, since
    // `Number('')` is 0.
    const kinds = type.split(',').map(Number)
    // A hit must pass all three tests: kind, label and words. With a label asked for, hits without
    // labels drop out. Without words, the last test holds for every hit, because each name
    // contains the empty string.
    const found = findable(demo).filter(
      (hit) =>
        (kinds.includes(0) || kinds.includes(hit.resourceType)) &&
        (!labelId || hit.labels?.some(({ id }) => id === labelId)) &&
        [hit.name, hit.description, hit.author].some((text) => text?.includes(words)),
    )
    // What is called so is wanted more than what only tells of it.
    found.sort((one, other) => Number(other.name.includes(words)) - Number(one.name.includes(words)))
    const { items, ...page } = pageOf(found, request.query)
    // Marked last, because matching and sorting need the plain text; this way only the hits of one
    // page are converted, too.
    return { ...page, items: items.map((hit) => marked(hit, words)) }
  })

  // Flattened once, when the routes are set up; the hot lists are fixed and partly overlapping
  // slices of it.
  const topics = company.topicTypes.flatMap((type) => type.topics)
  app.get('/api/v1/system/topic/hot-all', () => topics.slice(0, 6))
  app.get(`${courseStudy}/course-front/hotTopicIds`, () => topics.slice(0, 4).map(({ id }) => ({ id })))
  app.get(`${courseStudy}/subject/hotTopicIds`, () => topics.slice(3, 6).map(({ id }) => ({ id })))
  app.get(`${courseStudy}/knowledge/topics`, () => topics.slice(1, 3).map(({ id }) => ({ id })))

  /* The assistant */

  app.get(`${assistant}/config`, (): AssistantConfig => ({ serviceId: 'demo', version: '2.0', botId }))
  app.get(`${assistant}/bot-category`, () => skills)
  app.post<{ Body: DialogueTurn }>(`${assistant}/chat`, { config: { takesJson: true } }, (request) =>
    replyTo(request.body.request.query, request.body.session_id),
  )

  /** Each token serves for ten replies. */
  const repliesLeft = new Map<string, number>()
  const tokensOf = perMember(() => ({ count: 0 }))
  app.get(`${assistant}/token`, (request) => {
    const member = sessions.memberOf(request)
    // The assignment yields the raised count, so a member's first token ends in 1 and no later one
    // repeats it.
    const accessToken = `speech-${member.name}-${(tokensOf(member).count += 1)}`
    repliesLeft.set(accessToken, 10)
    return { accessToken }
  })
  /** The speech service, which isn't the platform's: it has one voice and always says the same. */
  app.post<{ Body: { tex: string; tok: string } }>('/app/speech', (request, reply) => {
    const { tex, tok } = request.body
    // A token that was never given out counts as 0 and is refused just like one that is used up.
    const left = repliesLeft.get(tok) ?? 0
    if (!left) return { err_no: 502, err_msg: 'access token invalid' }
    // Taken off before the text is looked at, so a request with empty text costs a reply as well.
    repliesLeft.set(tok, left - 1)
    if (!tex) return { err_no: 501 }
    const sound = files.find('file-sound-only') ?? refuse(900005, 404)
    return reply.type('audio/mpeg').send(sound.bytes)
  })
}

/** What is plain text in the index becomes HTML, with the found words marked. */
function marked(hit: Hit, keyword: string): Hit {
  const mark = (text: string | undefined): string | undefined => {
    // The ampersand goes first: the other way round, the one in a fresh `&lt;` would be escaped
    // again.
    const html = text?.replace(/&/g, '&amp;').replace(/</g, '&lt;')
    // The tags are added after the escaping, which would otherwise turn them into visible text. An
    // empty keyword has to be skipped, since `replaceAll` would match it between all characters.
    return keyword ? html?.replaceAll(keyword, `<em>${keyword}</em>`) : html
  }
  return { ...hit, name: mark(hit.name)!, description: mark(hit.description), author: mark(hit.author) }
}
