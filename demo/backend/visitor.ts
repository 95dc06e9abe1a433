import type { FastifyRequest } from 'fastify'
import type { IncomingHttpHeaders } from 'node:http'

/** A request, or the one that opened a socket. */
export type Asker = { headers: IncomingHttpHeaders }

/** What a browser set at the controls is its own: this tells browsers apart. Empty for those that set nothing. */
export function visitorIdOf(request: Asker): string {
  return cookieOf(request, 'demo-visitor')
}

export function cookieOf(request: Asker, name: string): string {
  return new RegExp(`${name}=([\\w-]+)`).exec(request.headers.cookie ?? '')?.[1] ?? ''
}

/** The platform's own address, as the one who asks sees it. */
export function originOf(request: FastifyRequest): string {
  return `${request.protocol}://${request.host}`
}
