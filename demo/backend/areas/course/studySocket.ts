import type { Demo } from '../../index.ts'
import { visitorIdOf } from '../../visitor.ts'

/**
 * Tells course pages that their learner has opened another one, where the firm allows one at a time, and that too many
 * people have one open.
 */
export function watchStudyPages({ rules, sessions, sockets }: Demo): void {
  const pages = sockets.namespace('/api/v1/ws', '/course-study')
  const [displaced, displacing, full] = [1002, 1003, 1004]

  pages.on('connection', async (page) => {
    const { query } = page.handshake
    const member = sessions.memberWith(String(query.token))
    if (!member) return page.disconnect()
    const ruleOf = (key: string): Record<string, unknown> =>
      JSON.parse(rules.textOf(key, page.request) ?? '{}')
    const most = Number(ruleOf('ONLINE_USER_NUMBER_CONTROL').courseDetailMaxNumber)
    // Whoever sets the rule in a browser of their own counts the pages there, not those of other tests.
    const own = visitorIdOf(page.request)
    const open = [...pages.sockets.values()].filter(({ request }) => visitorIdOf(request) === own)
    if (most && open.length > most) page.emit('message', { type: full })
    if (Number(ruleOf('ANTI_BRUSH_COURSE_MECHANISM').enableUnique) === 1) {
      const others = await pages.in(member.id).fetchSockets()
      for (const other of others) other.emit('message', { type: displaced })
      if (others.length) page.emit('message', { type: displacing })
    }
    await page.join(member.id)
  })
}
