import type { LearningItem } from '@/api/centre/positions'
import { openItem } from '@/store/openItem'
import { openSubject } from '@/store/path/openSubject'

const course = 1
const onAnotherSite = 3

/** On the member's own position, what lies on another site opens there, whatever it is. */
export async function openLearningItem(item: LearningItem, isOwnPosition: boolean): Promise<void> {
  const { businessId: id, businessType, subjectType, subjectUrl: url } = item
  const isOutsideFirst = isOwnPosition && subjectType === onAnotherSite
  if (businessType === course && !isOutsideFirst) await openItem({ kind: 'course', id })
  else await openSubject({ id, subjectType: subjectType ?? undefined, url })
}
