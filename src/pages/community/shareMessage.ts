import type { AskFeedItem, AskKind } from '@/api/community/records'
import { getModuleCoverUrl, shareAddress } from '@/commons/address/addresses'
import { inPath } from '@/commons/address/inPath'
import type { ShareMessage, SharedKind } from '@/components/share/shareTargets'

const sharedKinds: Record<AskKind, SharedKind> = { 1: 9, 2: 10, 3: 11, 4: 8, 5: 8 }

/** What other apps get to see of a post, or of a discussion: its link leads to the post. */
export function shareMessageOf({ businessType, question, discuss }: AskFeedItem): ShareMessage {
  const { id, type, title, contentTxt, img } = question
  const kind = sharedKinds[businessType]
  const screen = `/qDetails/${inPath(id)}/${type}`
  return {
    businessType: kind,
    id,
    title,
    description: discuss ? discuss.contentText : contentTxt,
    thumb: getModuleCoverUrl(img, 'topic', true),
    url: shareAddress({ page: `#${screen}?${new URLSearchParams({ id, type: String(kind) })}`, screen }),
  }
}
