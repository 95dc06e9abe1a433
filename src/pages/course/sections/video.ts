import { shallowReactive } from 'vue'
import type { VideoFile } from '@/api/files'
import { root } from '@/commons/root'
import { withExtras } from '@/commons/lists/withExtras'
import { fetchFilm } from '@/store/course/filmAhead'
import { addressAt } from '@/store/download/phoneFiles'
import { localCopyOf } from '../downloads'
import { playsInPage } from './section'

/** A video in its definitions, and its sound alone. Of a video on the phone, the network adds them. */
export type VideoResource = {
  main: VideoFile
  files: VideoFile[]
  /** The video on the phone, as the page can play it: the phone's own player takes `main`. */
  heardInPage?: VideoFile
}

export const video = playsInPage({
  load: async (section) => {
    const path = await localCopyOf(section)
    if (!path) return resourceOf(await fetchFilm(section))
    const film = shallowReactive(onPhone(path, await addressAt(path)))
    return withExtras(
      film,
      fetchFilm(section).then((files) => (film.files = files)),
    )
  },
  player: () => import('./VideoPlayer.vue'),
  hasSound: (film) => !!soundNow(film),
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

/** Its file lies on the platform: as long as that can't be had, a film on the phone is heard from there. */
export function soundNow({ files, heardInPage }: VideoResource): VideoFile | undefined {
  const sound = files.find(({ def }) => def === 4)
  return heardInPage && !(sound && root.isConnectNetwork) ? heardInPage : sound
}

function onPhone(path: string, address: string): VideoResource {
  const main = { def: 0, name: '', path, size: 0 }
  return { main, files: [], heardInPage: { ...main, path: address } }
}

function resourceOf(files: VideoFile[]): VideoResource {
  const main = files.find(({ def }) => def === 0)
  if (!main?.path) throw new Error('The section has no video.')
  return { main, files }
}
