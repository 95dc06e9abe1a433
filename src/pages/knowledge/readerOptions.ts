import { getCollect, type CollectedItem } from '@/api/collections'
import type { Knowledge } from '@/api/knowledge'
import { fetchShareTemplates } from '@/api/shares'
import { getModuleCoverUrl, shareAddress } from '@/commons/address/addresses'
import { coverOfKnowledge } from '@/commons/look/covers'
import { inPath } from '@/commons/address/inPath'
import { inAMoment } from '@/commons/lists/withExtras'
import { getLocalBackendUrl } from '@/commons/address/platformAddress'
import { firmId } from '@/commons/root'
import { askOnce } from '@/commons/session/askOnce'
import type { ShareMessage } from '@/components/share/shareTargets'

/** What others get to see of a shared item. */
export function sharedKnowledge({ id, name, description, type, cover }: Knowledge): ShareMessage {
  return {
    businessType: 3,
    id,
    title: name,
    description,
    thumb: getModuleCoverUrl(cover, coverOfKnowledge(type), true),
    url: shareAddress({
      page: `/#/knowledgeDetail?${new URLSearchParams({ id, type: '3' })}`,
      screen: `/knowledge/detail/${inPath(id)}`,
    }),
  }
}

/** What the learner's collection keeps of an item. */
export function collectedKnowledge(item: Knowledge): CollectedItem {
  const { id, name, type, uploadMemberId, collectionMemberCount } = item
  const known = { uploadMemberId, collectionMemberCount, fileType: type }
  return { businessId: id, businessType: '7', collectName: name, ...known }
}

/**
 * The phone's readers lie over the app: learners share, collect and score the document there. In this order they take
 * what is shared, the firm's wordings, and where collections and scores go.
 */
export async function readerOptions(item: Knowledge): Promise<unknown[]> {
  const { id } = item
  const service = `${getLocalBackendUrl().replace(/\/$/, '')}/api/v1`
  const [templates, collectId] = await Promise.all([
    inAMoment(askOnce('share templates', () => fetchShareTemplates(firmId())).catch(console.warn)),
    inAMoment(getCollect(id).catch(console.warn)),
  ])
  return [
    sharedKnowledge(item),
    templates ?? {},
    { ...collectedKnowledge(item), collectUrl: `${service}/system/collect`, collectId: collectId ?? '' },
    {
      id,
      type: 0,
      businessType: 0,
      getScoreUrl: `${service}/course-study/score`,
      postScoreUrl: `${service}/course-study/knowledge/score`,
    },
  ]
}
