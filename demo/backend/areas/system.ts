/*
 * Answers the demo's routes for settings, rules, the firm's look, topics and sign-in through other
 * apps. Handlers read `company`, `rules` and the session and change none of them, so the routes
 * can be called in any order. Some values pass through `hidden` and others go out plain, often
 * side by side in one reply, so moving a field from one kind to the other changes what its reader
 * gets.
 */
import type { FastifyRequest } from 'fastify'
import { randomUUID } from 'node:crypto'
import { renderSVG } from 'uqr'
import type { Rule } from '../../../src/api/rules.ts'
import type { Site } from '../../../src/api/account.ts'
import type { FreeLogin } from '@/api/accountSetup'
import { tallBannerPath } from '../banners.ts'
import { publicRecord } from '../company.ts'
import type { Area } from '../index.ts'
import { only, someOf, type ByIds } from '../lists.ts'
import { isProtected } from '../rules.ts'
import { originOf } from '../visitor.ts'

const root = '/api/v1/system'

/** Settings and rules of the firm. */
export const area: Area = (app, { company, hidden, rules, sessions }) => {
  app.get(`${root}/setting/config`, (request) => {
    const { organization } = company
    // There may be no visitor; the settings are sent all the same, with nobody as `currentUser`.
    const visitor = sessions.visitorOf(request)
    const origin = originOf(request)
    return {
      currentUser: visitor && publicRecord(visitor),
      websiteTitle: organization.name,
      organization: {
        id: hidden(organization.id),
        name: hidden(organization.name),
        path: hidden(organization.path),
        shortName: hidden(organization.shortName),
      },
      resourceConfigs: [
        {
          id: 'default',
          name: hidden('Demo files'),
          viewUrl: hidden(origin),
          cdnViewUrl: hidden(origin),
          courseScormFileUrl: hidden(`${origin}/`),
          courseScormWebUrl: hidden(`${origin}/app/scorm/`),
        },
      ],
      cdnPreviewAddress: origin,
      cloudCdnPreviewAddress: hidden(origin),
      cloudPreviewAddress: hidden(origin),
    }
  })

  // `openLiveGrant` hangs on the account name alone: it is true for `teacher` and false for
  // others.
  app.get('/api/v1/human/member/center', (request) => {
    const member = sessions.memberOf(request)
    const { headPortraitPath } = member
    return {
      ...only(member, 'id', 'name', 'fullName'),
      memberDetail: { headPortraitPath },
      openLiveGrant: member.name === 'teacher',
    }
  })

  /* Rules: plain by key alone, protected where an organisation is named. Of one that nobody has set, there is nothing. */

  const ruleOf = (request: FastifyRequest, key: string): { value?: string } => {
    // An empty text counts as a value and is kept; undefined gives the empty object.
    const value = rules.textOf(key, request)
    return value === undefined ? {} : { value }
  }
  app.get<{ Querystring: { key: string } }>(`${root}/rule-config/getkey`, (request): Rule => {
    const { key } = request.query
    const { value } = ruleOf(request, key)
    // Returns early, so that an unset rule does not carry the firm's name and id.
    if (value === undefined) return {}
    const { id: organizationId, name: companyName } = company.organization
    // An empty value goes out plain even for a protected key, since `value &&` ends the test.
    return { value: value && isProtected(key) ? hidden(value) : value, companyName, organizationId }
  })
  app.get<{ Querystring: { key: string } }>(`${root}/rule-config/key`, (request): Rule =>
    ruleOf(request, request.query.key),
  )
  // Unlike the single lookups, this keeps each key asked for. An unset rule has an undefined
  // `value`, which drops out in JSON: `A,B` with just A set gives an empty object under B.
  app.get<{ Querystring: { keys: string } }>(`${root}/rule-config/getkeys`, (request) =>
    Object.fromEntries(
      request.query.keys.split(',').map((key) => [key, { value: rules.textOf(key, request) }]),
    ),
  )
  app.get(`${root}/forbidden`, (request): Rule => ruleOf(request, 'FORBIDDEN'))

  /* The firm's look */

  app.get(`${root}/company-sync/get-company-by-id`, () => ({ skin: 1 }))
  app.get(`${root}/custom-config/front`, () => [])
  // The image route below knows these ids: type `3` leads to `about`, which has one picture, and
  // other types to `start`, which has none.
  app.get<{ Querystring: { type: string } }>(`${root}/advertisement-config/get-by-type`, (request) => ({
    id: request.query.type === '3' ? 'about' : 'start',
  }))
  app.get<{ Querystring: { advertisementConfigId: string } }>(
    `${root}/advertisement-config-image`,
    (request) =>
      request.query.advertisementConfigId === 'about' ? [{ imagePath: tallBannerPath('about') }] : [],
  )
  // The picture is SVG in spite of the `.png` in its path, so the content type has to be set by
  // hand. The code holds the origin with a closing slash.
  app.get('/app/qr.png', (request, reply) =>
    reply.type('image/svg+xml').send(renderSVG(`${originOf(request)}/`)),
  )

  /* Topics, in their groups */

  app.get(`${root}/topic-type/front`, () => company.topicTypes.map(({ id, name }) => ({ id, name })))
  app.get<{ Querystring: { typeId?: string } }>(`${root}/topic/select-front`, (request) => {
    const { typeId } = request.query
    // A missing or empty type gives the topics of all types, an unknown one an empty list.
    return company.topicTypes.filter(({ id }) => !typeId || id === typeId).flatMap(({ topics }) => topics)
  })
  app.get<ByIds>(`${root}/topic/ids`, (request) => {
    const topics = company.topicTypes.flatMap((type) => type.topics)
    // Copied, so that `group` does not get into the firm's own topics.
    return someOf(topics, request.query.ids).map((topic) => ({ ...topic, group: 1 }))
  })

  /* Other firms and other doors */

  /** The demo firm's names lead here; any other name leads to no site. */
  app.get<{ Querystring: { companyName: string } }>(
    '/api/v1/cloud-center/company/site-address',
    (request): Site =>
      [company.organization.name, company.organization.shortName].includes(request.query.companyName)
        ? { accessAddress: originOf(request), id: 'site-1' }
        : {},
  )
  app.get('/api/v1/security-center/free-login/config', (): FreeLogin => ({
    app: [
      { type: 4, appId: 'demo-wecom' },
      { type: 1, appId: 'demo-dingtalk' },
    ],
  }))
  // `timestamp` is in whole seconds, whereas `Date.now()` counts milliseconds.
  app.post<{ Body: { requestUrl: string } }>('/api/v1/security-center/wechat/auth', () => ({
    appId: 'demo-app',
    timestamp: Math.floor(Date.now() / 1000),
    noncestr: 'demo',
    signature: randomUUID(),
  }))
}
