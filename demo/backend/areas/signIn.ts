/*
 * Opens a session for a member whose decrypted account and password match, and ends it again by
 * the token in the path.
 */
import type { Area } from '../index.ts'
import type { SignInAnswer } from '../../../src/api/login.ts'
import { refuse } from '../refusal.ts'

const root = '/oauth/api/v1'

/** Signing in and out. */
export const signIn: Area = (app, { company, sessions, cipher }) => {
  app.post<{ Body: Record<string, string> }>(`${root}/app-login-match-phone`, (request): SignInAnswer => {
    const account = cipher.decrypt(request.body.username)
    const member = company.findMember(account)
    // An unknown account and a wrong password get the same code, so the answer doesn't tell which
    // was wrong.
    if (!member || member.password !== cipher.decrypt(request.body.pword)) return refuse(20134)
    // The lifetime is in seconds: seven days are 604800.
    return {
      access_token: sessions.open(member),
      token_type: 'Bearer',
      expires_in: 7 * 24 * 3600,
      userid: member.id,
    }
  })

  app.post<{ Params: { token: string } }>(`${root}/token/:clientId/:token`, (request) => {
    sessions.end(request.params.token)
    return {}
  })

  app.post(`${root}/login-record`, () => ({}))
}
