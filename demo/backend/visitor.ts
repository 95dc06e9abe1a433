import type { FastifyRequest } from 'fastify'

/** What a browser set at the controls is its own: this tells browsers apart. Empty for those that set nothing. */
export function visitorIdOf(request: FastifyRequest): string {
  return cookieOf(request, 'demo-visitor')
}

export function cookieOf(request: FastifyRequest, name: string): string {
  return new RegExp(`${name}=([\\w-]+)`).exec(request.headers.cookie ?? '')?.[1] ?? ''
}
