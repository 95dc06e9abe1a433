import { fetchFile } from '@/api/files'
import { convertFileURL } from '@/commons/addresses'
import { playsInPage } from './section'

export const audio = playsInPage({
  load: async ({ resourceId, isCloud }) => {
    const { path, size } = await fetchFile(resourceId, isCloud)
    return { src: convertFileURL(path), size }
  },
  player: () => import('./AudioPlayer.vue'),
})
