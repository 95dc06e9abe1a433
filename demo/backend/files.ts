import { randomUUID } from 'node:crypto'

/** A file that lies on the platform. */
export type DemoFile = { id: string; name: string; type: string; bytes: Buffer }

export type Files = {
  /** Keeps a file; an id of one's own makes it part of the demo company's story. */
  add: (file: Omit<DemoFile, 'id'> & { id?: string }) => DemoFile
  find: (id: string) => DemoFile | undefined
}

export function createFiles(): Files {
  const files = new Map<string, DemoFile>()
  return {
    add: (given) => {
      const file = { ...given, id: given.id ?? randomUUID() }
      files.set(file.id, file)
      return file
    },
    find: (id) => files.get(id),
  }
}

/** Where a file can be seen by whoever knows its address: behind the platform's root and "/". */
export function pathOf(file: DemoFile): string {
  return `app/files/${file.id}/${encodeURIComponent(file.name)}`
}
