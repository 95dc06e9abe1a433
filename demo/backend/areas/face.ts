/*
 * Holds one picture per member in a map that all routes here share. The routes under `root` add,
 * check and delete the entry of the member whose session sends the request. Sign-in goes the other
 * way, from a picture to its member, so it finds somebody only after a picture has been
 * registered.
 */
import type { FaceSignInAnswer } from '@/api/face'
import type { DemoMember } from '../company.ts'
import type { Area } from '../index.ts'
import { refuse } from '../refusal.ts'

const root = '/api/v1/human/face'
const noFace = 223103

/** Faces that members have registered. Every picture shows one, and the same picture shows the same. */
export const area: Area = (app, { cipher, company, sessions }) => {
  const faces = new Map<DemoMember, string>()

  app.put<{ Body: { imageStr?: string } }>(`${root}/addOrUpdate-face`, (request) => {
    const member = sessions.memberOf(request)
    const { imageStr } = request.body
    if (imageStr) faces.set(member, imageStr)
    return { error_code: imageStr ? 0 : 20151 }
  })
  app.get(`${root}/get-face`, (request) => ({
    error_code: faces.has(sessions.memberOf(request)) ? 0 : noFace,
  }))
  app.get(`${root}/empty-face`, (request) => ({
    error_code: faces.delete(sessions.memberOf(request)) ? 0 : noFace,
  }))

  /* Signing in */

  const isOurs = (name: string): boolean =>
    [company.organization.name, company.organization.shortName].includes(cipher.decrypt(name))

  app.get<{ Querystring: { company_name: string } }>('/oauth/api/v1/validate-company-face', (request) =>
    isOurs(request.query.company_name) ? { name: company.organization.name } : refuse(90123),
  )
  app.post<{ Body: Record<string, string> }>('/oauth/api/v1/app-login-face', (request): FaceSignInAnswer => {
    const { company_name = '', imageStr = '', userid = '' } = request.body
    if (!isOurs(company_name)) refuse(90123)
    // Splits at the first "#": encrypted length before it, picture after it. The `s` flag lets the
    // picture contain line breaks.
    const [, length = '', image = ''] = /^(.*?)#(.*)$/s.exec(imageStr) ?? []
    if (length === '0' || cipher.decrypt(length) !== String(image.length)) refuse(20151)

    // A Map keeps a key's first position when its value is replaced, so among members with the
    // same picture the one whose entry was added last is found.
    const known = [...faces].reverse().find(([, face]) => face === image)?.[0]
    if (!known || (userid && cipher.decrypt(userid) !== known.id)) return refuse(20134)
    return {
      access_token: sessions.open(known),
      token_type: 'Bearer',
      expires_in: 7 * 24 * 3600,
    }
  })
}
