import type { FastifyRequest } from 'fastify'
import { randomUUID } from 'node:crypto'

/** A file that lies on the platform. */
export type DemoFile = {
  id: string
  name: string
  type: string
  bytes: Buffer
  /** Address of the page that the platform has made from it. */
  viewer?: string
  /** It lies with a class: the platform wants to know its title. */
  isOfClass?: boolean
}

export type Files = {
  /** Keeps a file; an id of one's own makes it part of the demo company's story. */
  add: (file: Omit<DemoFile, 'id'> & { id?: string }) => DemoFile
  /** Keeps what a request uploads: the files of a form, or one as Base64 text. */
  take: (request: FastifyRequest) => Promise<DemoFile[]>
  find: (id: string) => DemoFile | undefined
}

export function createFiles(): Files {
  const files = new Map<string, DemoFile>()
  const add: Files['add'] = (given) => {
    const file = { ...given, id: given.id ?? randomUUID() }
    files.set(file.id, file)
    return file
  }
  return {
    add,
    take: async (request) => {
      if (!request.isMultipart()) {
        const { fileName, contentType, body } = request.body as Record<string, string>
        return [add({ name: fileName!, type: contentType!, bytes: Buffer.from(body!, 'base64') })]
      }
      const taken: DemoFile[] = []
      for await (const part of request.files())
        taken.push(add({ name: part.filename, type: part.mimetype, bytes: await part.toBuffer() }))
      return taken
    },
    find: (id) => files.get(id),
  }
}

/** Where a file can be seen by whoever knows its address: behind the platform's root and "/". */
export function pathOf(file: DemoFile): string {
  return `app/files/${file.id}/${encodeURIComponent(file.name)}`
}
