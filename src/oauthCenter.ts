import { isPC } from './commons/env'
import { keepPartnerReturn, partnerReturn } from './commons/address/partnerReturn'
import { queryIn } from './commons/address/queryIn'
import { accessTokenOf, savedSession } from './commons/session/sessionToken'
import { readJson } from './commons/storage'

declare global {
  interface Window {
    /** Some shells hold the learner's token. */
    Token?: { getToken: () => string | undefined }
  }
}

/** Sends the learner back to the partner site that asked, with the session's token; first to the sign-in if need be. */
const query = queryIn(location.search)
const token = query.get('code') || savedToken()
const target = partnerReturn(query.get('redirect_uri') ?? '', token, query.get('state'))

// A site that the edition does not trust learns nothing: the page stays as it is.
if (target && token) {
  location.replace(target)
} else if (target) {
  keepPartnerReturn(target)
  location.replace('./#/login')
}

function savedToken(): string | null {
  const record = isPC()
    ? readJson<{ access_token?: string }>('token')?.access_token
    : readJson<{ accessToken?: string }>('app.activity.frist.user.token')?.accessToken
  return record || window.Token?.getToken() || accessTokenOf(savedSession()) || null
}
