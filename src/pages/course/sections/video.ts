import { shallowReactive } from 'vue'
import { fetchVideoFiles, type VideoFile } from '@/api/files'
import { root } from '@/commons/root'
import { withExtras } from '@/commons/lists/withExtras'
import { localCopyOf } from '../downloads'
import { playsInPage } from './section'

/** A video in its definitions, and its sound alone. Of a video on the phone, the network adds them. */
export type VideoResource = { main: VideoFile; files: VideoFile[]; isOnPhone?: boolean }

export const video = playsInPage({
  load: async (section) => {
    const fetchFiles = (): Promise<VideoFile[]> => fetchVideoFiles(section.resourceId, section.isCloud)
    const path = await localCopyOf(section)
    if (!path) return resourceOf(await fetchFiles())
    const film = shallowReactive(onPhone(path))
    return withExtras(
      film,
      fetchFiles().then((files) => (film.files = files)),
    )
  },
  player: () => import('./VideoPlayer.vue'),
  hasSound: ({ files }) => !!soundOf(files),
})

/** Another platform holds the video; the section has its address, and those of its definitions. */
export const hostedVideo = playsInPage({
  load: async ({ url = '', body = [] }) => {
    const main = body.find(({ def }) => def === 0)
    const others = body.filter((file) => file !== main)
    return resourceOf([{ def: 0, name: '', size: 0, ...main, path: url }, ...others])
  },
  player: () => import('./VideoPlayer.vue'),
})

function soundOf(files: VideoFile[]): VideoFile | undefined {
  return files.find(({ def }) => def === 4)
}

/** Its file lies on the platform: without a network, a film on the phone is heard from there. */
export function soundNow({ main, files, isOnPhone }: VideoResource): VideoFile | undefined {
  return isOnPhone && !root.isConnectNetwork ? main : soundOf(files)
}

function onPhone(path: string): VideoResource {
  return { main: { def: 0, name: '', path, size: 0 }, files: [], isOnPhone: true }
}

function resourceOf(files: VideoFile[]): VideoResource {
  const main = files.find(({ def }) => def === 0)
  if (!main?.path) throw new Error('The section has no video.')
  return { main, files }
}
