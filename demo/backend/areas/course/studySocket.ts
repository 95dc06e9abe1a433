import type { Demo } from '../../index.ts'

/** Tells course pages that their learner has opened another one, where the firm allows one at a time. */
export function watchStudyPages({ rules, sessions, sockets }: Demo): void {
  const pages = sockets.namespace('/api/v1/ws', '/course-study')
  const [displaced, displacing] = [1002, 1003]

  pages.on('connection', async (page) => {
    const { query } = page.handshake
    const member = sessions.memberWith(String(query.token))
    if (!member) return page.disconnect()
    const rule = JSON.parse(rules.textOf('ANTI_BRUSH_COURSE_MECHANISM', page.request) ?? '{}')
    if (Number(rule.enableUnique) === 1) {
      const others = await pages.in(member.id).fetchSockets()
      for (const other of others) other.emit('message', { type: displaced })
      if (others.length) page.emit('message', { type: displacing })
    }
    await page.join(member.id)
  })
}
