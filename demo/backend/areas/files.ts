import type { FastifyReply, FastifyRequest } from 'fastify'
import type { UploadedFile } from '../../../src/api/files.ts'
import { pathOf, type DemoFile } from '../files.ts'
import type { Area } from '../index.ts'
import { refuse } from '../refusal.ts'

const root = '/api/v1/human/file'

/** Files that learners upload, and those that the firm has put on the platform. */
export const area: Area = (app, { files, sessions }) => {
  for (const name of ['upload', 'upload-photo', 'upload-video']) {
    app.post(`${root}/${name}`, async (request): Promise<UploadedFile[]> =>
      (await files.take(request)).map((file) => {
        // Photos lie in a store of their own, by whose name face checks find them.
        const path = name === 'upload-photo' ? pathOf(file).replace('files/', 'files/default/') : pathOf(file)
        const uploaded = { id: file.id, path, size: file.bytes.length }
        return file.type.startsWith('image/') ? { ...uploaded, thumbnailPath: path } : uploaded
      }),
    )
  }

  app.get<{ Querystring: { id: string } }>(`${root}/download`, (request, reply) =>
    send(files.find(request.query.id), request, reply, 'attachment'),
  )
  app.get<{ Params: { id: string } }>(`${root}/preview/:id`, (request, reply) => {
    sessions.memberOf(request)
    return send(files.find(request.params.id), request, reply)
  })
  for (const path of ['/app/files/:id/:name', '/app/files/default/:id/:name']) {
    app.get<{ Params: { id: string } }>(path, (request, reply) =>
      send(files.find(request.params.id), request, reply),
    )
  }

  app.post<{ Body: { ids: string } }>(`${root}/find-by-ids`, (request) =>
    request.body.ids
      .split(',')
      .flatMap((id) => files.find(id) ?? [])
      .map(({ id, bytes }) => ({ id, size: bytes.length })),
  )

  /** Most files have no viewer of their own: the app shows them itself. */
  type Asked = { Querystring: { id: string; title?: string; fromZS?: string } }
  app.get<Asked>(`${root}/down-encode-auth`, (request) => {
    const { id, title, fromZS } = request.query
    const file = files.find(id)
    if (file?.isOfClass && !(title && fromZS)) refuse(3)
    return { url: file?.viewer }
  })
}

/** Whole, or the part that a player or a resumed download asks for. */
function send(
  file: DemoFile | undefined,
  request: FastifyRequest,
  reply: FastifyReply,
  shownAs = 'inline',
): FastifyReply {
  if (!file) return refuse(900005, 404)
  const { bytes, type, name } = file
  void reply
    .type(type)
    .header('Accept-Ranges', 'bytes')
    // Anybody may upload a web page: it runs without the rights of the platform's own pages.
    .header('Content-Security-Policy', 'sandbox allow-scripts')
    .header('Content-Disposition', `${shownAs}; filename*=UTF-8''${encodeURIComponent(name)}`)

  const range = /^bytes=(\d*)-(\d*)$/.exec(request.headers.range ?? '')
  if (!range || (!range[1] && !range[2])) return reply.send(bytes)
  const last = bytes.length - 1
  const start = range[1] ? Number(range[1]) : Math.max(0, bytes.length - Number(range[2]))
  const end = range[1] && range[2] ? Math.min(Number(range[2]), last) : last
  if (start > end) return reply.code(416).header('Content-Range', `bytes */${bytes.length}`).send()
  return reply
    .code(206)
    .header('Content-Range', `bytes ${start}-${end}/${bytes.length}`)
    .send(bytes.subarray(start, end + 1))
}
