import { fetchVideoFiles, type VideoFile } from '@/api/files'
import { localCopyOf } from '../downloads'
import { playsInPage } from './section'

/** A video in its definitions, and its sound alone. */
export type VideoResource = { main: VideoFile; files: VideoFile[] }

export const video = playsInPage({
  load: async (section) => {
    const path = await localCopyOf(section)
    if (path) return onPhone(path)
    return resourceOf(await fetchVideoFiles(section.resourceId, section.isCloud))
  },
  player: () => import('./VideoPlayer.vue'),
  hasSound: ({ files }) => !!soundOf(files),
})

/** Another platform holds the video; the section has its address, and those of its definitions. */
export const hostedVideo = playsInPage({
  load: async ({ url = '', body = [] }) =>
    resourceOf([{ def: 0, name: '', path: url, size: 0 }, ...body.filter(({ def }) => def !== 0)]),
  player: () => import('./VideoPlayer.vue'),
})

export function soundOf(files: VideoFile[]): VideoFile | undefined {
  return files.find(({ def }) => def === 4)
}

function onPhone(path: string): VideoResource {
  return { main: { def: 0, name: '', path, size: 0 }, files: [] }
}

function resourceOf(files: VideoFile[]): VideoResource {
  const main = files.find(({ def }) => def === 0)
  if (!main?.path) throw new Error('The section has no video.')
  return { main, files }
}
