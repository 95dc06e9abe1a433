/*
 * Opens a search hit by the number of its kind. Most kinds go straight to openItem; learning paths
 * take a way of their own, since some of them need a sign-in first.
 */
import type { Hit, HitKind } from '@/api/search'
import { openAsLearner } from '@/store/openAfterSignIn'
import { openItem } from '@/store/openItem'
import { openSubject } from '@/store/path/openSubject'

/**
 * The Record type makes the compiler demand an opener for a new HitKind. openPathHit can be named
 * before it is defined because function declarations are hoisted.
 */
const openers: Record<HitKind, (hit: Hit) => Promise<unknown>> = {
  1: ({ id }) => openItem({ kind: 'course', id }),
  2: openPathHit,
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

/** A path that is a link counts as studied once it has been opened: whoever only visits signs in first. */
function openPathHit({ id, subjectType, url }: Hit): Promise<unknown> {
  // Type 1 opens like other items; the rest pass their url on to openSubject.
  if (subjectType === 1) return openItem({ kind: 'subject', id })
  return openAsLearner(() => openSubject({ id, subjectType, url }), `/study/subject/detail/${id}`)
}
