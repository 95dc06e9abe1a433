import { DES, ECB, Pkcs7, Utf8 } from 'crypto-es'
import { randomUUID } from 'node:crypto'
import type { DemoMember } from '../company.ts'
import type { Area } from '../index.ts'
import { refuse } from '../refusal.ts'
import { answerFor } from './account.ts'

/** The demo partner shares it with the platform. */
const ticketKey = Utf8.parse('demo-key')
const ticketForm = { mode: ECB, padding: Pkcs7 }

type Values = Record<string, string>

/** Signing in from a messenger or a partner's system, and on a desktop by phone. */
export const area: Area = (app, { company, sessions, say }) => {
  /** Whom a messenger has vouched for. Each code counts once. */
  const codes = new Map<string, DemoMember>()
  const codeFor = (account: string): string => {
    const code = randomUUID()
    codes.set(code, company.findMember(account) ?? refuse(90106))
    return code
  }
  const ownerOf = (code = ''): DemoMember | undefined => {
    const owner = codes.get(code)
    codes.delete(code)
    return owner
  }

  app.get<{ Querystring: Values }>('/api/v1/security-center/:way/auth', (request) => {
    const { code, companyId, loginType, ticketType } = request.query
    if (companyId !== company.organization.id) refuse(90123)
    // A ticket in clear says nothing by itself: anybody could write it.
    const isTicket = loginType === '2' && ticketType !== '2'
    const member = isTicket ? company.findMember(accountIn(code, ticketType)) : ownerOf(code)
    return member ? answerFor(member, sessions) : refuse(20134)
  })

  /* The messengers' own page, which asks whether the learner agrees. */

  app.get<{ Querystring: Values }>('/demo-backend/connect/oauth2/:way', (request, reply) => {
    const { redirect_uri = '/wechat-auth.html', state = company.organization.id, account } = request.query
    if (account) {
      const target = new URL(redirect_uri, `${request.protocol}://${request.host}`)
      target.searchParams.set('code', codeFor(account))
      return reply.redirect(`${target}&state=${encodeURIComponent(state)}`)
    }
    // WeCom takes 128 bytes.
    if (/\/authorize\?.*\bstate=[^&]{129}/.test(request.url))
      return reply.code(400).send('"state" is too long.')
    const hidden = Object.entries({ redirect_uri, state }).map(
      ([name, value]) => `<input type="hidden" name="${name}" value="${inHtml(value)}">`,
    )
    return reply.type('text/html').send(`<!doctype html><meta charset="utf-8"><title>Messenger</title>
<meta name="viewport" content="width=device-width"><form><h1>Orvane学堂 wants to know who you are</h1>${hidden.join('')}
<label>Account <input name="account" value="learner"></label> <button>Agree</button></form>`)
  })

  /** A ticket as a partner's system makes it. */
  app.get<{ Querystring: Values }>('/demo-backend/ticket', (request) => ({
    ticket: DES.encrypt(`partner&${request.query.account}&${randomUUID()}`, ticketKey, ticketForm).toString(),
  }))

  /** Somebody may have read one on its way. */
  const usedTickets = new Set<string>()

  function accountIn(ticket = '', ticketType = ''): string {
    if (usedTickets.has(ticket)) return ''
    usedTickets.add(ticket)
    try {
      const text = DES.decrypt(ticket, ticketKey, ticketForm).toString(Utf8)
      return text.split('&')[ticketType === '1' ? 0 : 1] ?? ''
    } catch {
      return ''
    }
  }

  /* A desktop shows a code, and a signed-in phone confirms it. */

  /** By key: who has signed in there, once somebody has. */
  const desktops = new Map<string, DemoMember | undefined>()

  app.put<{ Querystring: Values }>('/oauth/api/v1/qr-code', (request) => {
    const member = sessions.memberOf(request)
    const { key = '' } = request.query
    if (!desktops.has(key) || desktops.get(key)) return { result: '0' }
    desktops.set(key, member)
    say(`${member.fullName} has signed in on the desktop.`)
    return { result: '1' }
  })
  app.get('/demo-backend/desktop', (_request, reply) => {
    const key = randomUUID()
    desktops.set(key, undefined)
    const text = `{origin}/app/pc?loginUUid=${key}&organizationId=${company.organization.id}`
    return reply.type('text/html').send(`<!doctype html><meta charset="utf-8"><title>Desktop</title>
<h1>Sign in by phone</h1><p>The code says: <output id="code">${text}</output></p><p id="who">Nobody is signed in.</p>
<script>setInterval(async () => { const { name } = await (await fetch('/demo-backend/desktop/${key}')).json()
if (name) who.textContent = 'Signed in: ' + name }, 500)</script>`)
  })
  app.get<{ Params: { key: string } }>('/demo-backend/desktop/:key', (request) => ({
    name: desktops.get(request.params.key)?.fullName ?? '',
  }))
}

function inHtml(text: string): string {
  return text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)
}
