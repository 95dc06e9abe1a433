/*
 * Registers the routes of the board area. Two of them list the boards and describe one; a general
 * one answers each widget by looking up its key among the figures. All three go through boardsOf,
 * so a member without the supervisor role finds no board in any of them. The knowledge map
 * registers its own routes on the same app.
 */
import type { BoardEntry, BoardReport, SentBoard } from '@/api/board'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { oneOf, type ById } from '../../lists.ts'
import { createBoards, layoutOf, periodOf, type DemoBoard } from './boards.ts'
import { countedOn } from './counted.ts'
import { eventFigures } from './events.ts'
import { knowledgeMap } from './knowledgeMap.ts'
import { learningFigures } from './learning.ts'
import { signInFigures } from './signIns.ts'

const root = '/api/v1/dashboard'

/** Data boards, published to those who lead people, and the knowledge graph. */
export const area: Area = (app, demo) => {
  knowledgeMap(app, demo)
  const { company, of, sessions } = demo
  const boards = of(createBoards)
  const reports: BoardReport[] = []

  const boardsOf = (member: DemoMember): DemoBoard[] => (member.roles.includes('supervisor') ? boards : [])

  app.get<ById>(`${root}/dashboard/:id`, (request): BoardEntry[] =>
    boardsOf(sessions.memberOf(request)).map(({ id, name, ownerOrganization, releaseTime }) => {
      // Picks the fields one by one, so that type, counts and widgets stay on this side.
      return { id, name, ownerOrganization, releaseTime }
    }),
  )
  app.get<ById>(`${root}/dashTemplate/:id`, (request): SentBoard => {
    // Looks only among the boards that this member may see.
    const board = oneOf(boardsOf(sessions.memberOf(request)), request.params.id)
    return {
      dashboard: { name: board.name },
      time: periodOf(board),
      canvas: { containers: board.widgets.length ? layoutOf(board) : '' },
    }
  })

  const answersOf = (board: DemoBoard): Record<string, (type: number) => unknown> => {
    // Counted anew for each request, so what members have just studied shows at once.
    const counted = countedOn(board, demo)
    return {
      ...learningFigures(counted, company),
      ...signInFigures(counted, company.members.filter(board.counts).length),
      ...eventFigures(counted, demo),
    }
  }
  // Matches any path below the root, but Fastify prefers the routes with a fixed first segment.
  app.get<{ Params: { key: string; '*': string } }>(`${root}/:key/*`, (request, reply) => {
    const { key, '*': rest } = request.params
    const parts = rest.split('/')
    // Some paths name the kind of figures before the board, most after it.
    const id = parts.find((part) => part.startsWith('board-'))
    const board = oneOf(boardsOf(sessions.memberOf(request)), id)
    // Both "board-all/2" and "2/board-all" give 2. Without a second part this is NaN, which does
    // no harm to figures that take no type.
    const type = Number(parts.find((part) => part !== id))
    // The key in the address must equal a property name in one of the three sets of figures.
    const answer = answersOf(board)[key]
    return answer ? answer(type) : reply.callNotFound()
  })

  app.post<{ Body: BoardReport }>(`${root}/dashReport`, (request) => {
    reports.push({ ...request.body })
    return {}
  })
  /** For tests: what was said about boards. */
  app.get('/demo-backend/board-reports', () => reports)
}
