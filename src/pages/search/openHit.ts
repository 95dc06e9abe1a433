import type { Hit, HitKind } from '@/api/search'
import { openScreen } from '@/commons/navigation'
import { openItem } from '@/store/openItem'
import { jumpToUrl } from '@/store/openLink'

const openers: Record<HitKind, (hit: Hit) => Promise<unknown>> = {
  1: ({ id }) => openItem({ kind: 'course', id }),
  2: openSubject,
  3: ({ id }) => openItem({ kind: 'live', id }),
  4: ({ id }) => openItem({ kind: 'knowledge', id }),
  5: ({ id }) => openItem({ kind: 'competition', id }),
  6: ({ id }) => openItem({ kind: 'exam', id }),
  7: ({ id }) => openItem({ kind: 'research', id }),
  8: ({ id }) => openItem({ kind: 'class', id }),
  9: ({ id }) => openItem({ kind: 'question', id, type: '1' }),
  10: ({ id, authorId }) => openItem({ kind: 'expert', id, memberId: authorId }),
  11: ({ id }) => openItem({ kind: 'topic', id }),
  12: ({ id }) => openItem({ kind: 'goods', id }),
}

export function openHit(hit: Hit): Promise<unknown> {
  return openers[hit.resourceType](hit)
}

function openSubject({ id, subjectType, url = '' }: Hit): Promise<unknown> {
  switch (subjectType) {
    case 1:
      return openItem({ kind: 'subject', id })
    case 2:
      return openScreen('subject-detail-game', { id })
    case 3:
      return openItem({ kind: 'outside', id, url })
    default:
      // A page of its own, which an administrator has laid out.
      if (url.includes('subject/static-link')) return openScreen('StaticLink', { id })
      return jumpToUrl(url, { id })
  }
}
