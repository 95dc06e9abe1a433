import type { GenseeInfo } from '@/api/live'
import { getModuleCoverUrl, shareAddress } from '@/commons/address/addresses'
import { inPath } from '@/commons/address/inPath'
import type { ShareMessage } from '@/components/share/shareTargets'

/** A broadcast as learners share it. */
export function sharedLive({
  id,
  subject = '',
  genseeDesc,
  coverPath,
}: Pick<GenseeInfo, 'id' | 'subject' | 'genseeDesc' | 'coverPath'>): ShareMessage {
  return {
    businessType: 4,
    id,
    title: subject,
    description: genseeDesc,
    thumb: getModuleCoverUrl(coverPath, 'gensee', true),
    url: shareAddress({
      page: `/#/genseeDetail?${new URLSearchParams({ id, type: '4' })}`,
      screen: `/activity/gensee-share/${inPath(id)}?genseeflag=1`,
    }),
  }
}
