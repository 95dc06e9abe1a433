import { fetchFile } from '@/api/files'
import { convertFileURL } from '@/commons/address/addresses'
import { addressAt } from '@/store/download/phoneFiles'
import { localCopyOf } from '../downloads'
import { playsInPage } from './section'

export const audio = playsInPage({
  load: async (section) => {
    const copy = await localCopyOf(section)
    if (copy) return { src: await addressAt(copy), size: 0 }
    const { path, size } = await fetchFile(section.resourceId, section.isCloud)
    return { src: convertFileURL(path), size }
  },
  player: () => import('./AudioPlayer.vue'),
})
