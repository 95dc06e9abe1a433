import type { FastifyRequest } from 'fastify'
import { randomUUID } from 'node:crypto'
import type { Company, DemoMember } from './company.ts'
import { Refusal } from './refusal.ts'

export type Sessions = {
  /** Opens a session and gives its access token. */
  open: (member: DemoMember) => string
  end: (accessToken: string) => void
  /** Ends every session of a member, as a sign-in elsewhere does; the code stands in the refusals that follow. */
  endAllOf: (memberId: string, errorCode?: number) => void
  /** Whose token it is, with its type before it or without: sockets carry it in ways of their own. */
  memberWith: (token: string) => DemoMember | undefined
  /** Who asks; undefined without a token. One whose session is over is refused. */
  visitorOf: (request: FastifyRequest) => DemoMember | undefined
  /** Who asks; refuses whoever has no session. */
  memberOf: (request: FastifyRequest) => DemoMember
}

/** Whose each token is. Whoever works on this backend stays signed in when a saved file starts it anew. */
const remembered = globalThis as { openSessions?: Map<string, string> }

export function createSessions(company: Company): Sessions {
  const open = (remembered.openSessions ??= new Map())
  const endings = new Map<string, number | undefined>()
  const tokenOf = (request: FastifyRequest): string =>
    /__(.*)/.exec(request.headers.authorization ?? '')?.[1] ??
    String((request.query as Record<string, string>).access_token ?? '')
  function memberWith(token: string): DemoMember | undefined {
    const owner = open.get(token.replace(/^\w+?__/, '')) ?? ''
    return company.members.find(({ id }) => id === owner) ?? company.findMember(owner.replace('member-', ''))
  }
  function visitorOf(request: FastifyRequest): DemoMember | undefined {
    const token = tokenOf(request)
    const member = memberWith(token)
    if (token && !member) throw new Refusal(401, { errorCode: endings.get(token) })
    return member
  }

  return {
    open: (member) => {
      const token = randomUUID()
      open.set(token, member.id)
      return token
    },
    end: (token) => void open.delete(token),
    endAllOf: (memberId, errorCode) => {
      for (const [token, owner] of open) {
        if (owner !== memberId) continue
        open.delete(token)
        endings.set(token, errorCode)
      }
    },
    memberWith,
    visitorOf,
    memberOf: (request) => {
      const member = visitorOf(request)
      if (!member) throw new Refusal(401, {})
      return member
    },
  }
}
