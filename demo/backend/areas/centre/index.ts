import type { Area } from '../../index.ts'

const own = '/api/v1/profile'

/** What the personal centre shows first: figures, open tasks, and who may do what for others. */
export const area: Area = (app, { sessions }) => {
  app.get('/api/v1/training/lecturer/is-lecturer', (request) =>
    sessions.memberOf(request).roles.includes('lecturer'),
  )
  app.get(`${own}/train/isTeacher`, (request) => sessions.memberOf(request).roles.includes('headTeacher'))
  app.get(`${own}/expert/isExpert`, (request) => {
    const { id, roles } = sessions.memberOf(request)
    return roles.includes('expert') ? { id: `expert-${id}`, auditStatus: 1, activeStatus: 1 } : null
  })
}
