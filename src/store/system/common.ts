import { defineStore } from 'pinia'
import { isLentSubject } from '../itemOfAddress'
import { openItem, type Item } from '../openItem'

/** An entry of a list that mixes kinds of content: a task, a banner, a message. */
type Business = {
  type: string | number
  id: string
  url?: string
  /** 3: a subject on another site. */
  subjectType?: number
}

export const useCommonStore = defineStore('common', {
  actions: {
    async gotoLinkBybusinessType(business: Business): Promise<void> {
      const item = itemOf(business)
      if (item) await openItem(item)
    },
  },
})

/** Null for a type that leads nowhere. */
export function itemOf({ type, id, url = '', subjectType }: Business): Item | null {
  const kind = kinds[Number(type)]
  if (kind && alwaysOurs.includes(kind)) return { kind, id }
  if (subjectType === 3 || isLentSubject(url)) return { kind: 'outside', id, url }
  return kind ? { kind, id } : null
}

type Kind = 'course' | 'subject' | 'exam' | 'research' | 'class' | 'live'

const kinds: Record<number, Kind | undefined> = {
  1: 'course',
  2: 'subject',
  3: 'exam',
  4: 'research',
  5: 'class',
  6: 'live',
  7: 'exam',
}
const alwaysOurs: Kind[] = ['course', 'exam', 'research', 'live']
