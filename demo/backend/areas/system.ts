import type { Area } from '../index.ts'
import { publicRecord } from '../company.ts'

/** Settings and rules of the firm. */
export const system: Area = (app, { company, sessions, cipher }) => {
  const hidden = (text: string): string => String(cipher.encrypt(text))

  app.get('/api/v1/system/setting/config', (request) => {
    const { organization } = company
    const visitor = sessions.visitorOf(request)
    return {
      currentUser: visitor && publicRecord(visitor),
      websiteTitle: organization.name,
      organization: {
        id: hidden(organization.id),
        name: hidden(organization.name),
        path: hidden(organization.path),
        shortName: hidden(organization.shortName),
      },
      resourceConfigs: [],
      cdnPreviewAddress: '',
    }
  })

  app.get<{ Querystring: { key: string } }>('/api/v1/system/rule-config/getkey', () => ({}))
  app.get<{ Querystring: { key: string } }>('/api/v1/system/rule-config/key', () => ({}))
}
