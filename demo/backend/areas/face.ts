import type { Area } from '../index.ts'

/** Faces that members have registered. Every picture shows one. */
export const area: Area = (app, { sessions }) => {
  app.put<{ Body: { imageStr?: string } }>('/api/v1/human/face/addOrUpdate-face', (request) => {
    sessions.memberOf(request)
    return { error_code: request.body.imageStr ? 0 : 1 }
  })
}
