import { fetchFile } from '@/api/files'
import { getResourceUrl } from '@/commons/address/addresses'
import { playsInPage } from './section'

export const image = playsInPage({
  load: async ({ resourceId, isCloud }) => {
    const { configId, path } = await fetchFile(resourceId, isCloud)
    return getResourceUrl(configId, 'viewUrl', path, isCloud)
  },
  player: () => import('./ImagePlayer.vue'),
})
