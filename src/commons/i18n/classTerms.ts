import { defineTexts } from '../texts'

/** What every subject says about training classes. */
export const classTerms = defineTexts({
  zh: {
    status: {
      1: '草案',
      2: '策划中',
      3: '报名中',
      4: '待实施',
      5: '实施中',
      6: '待结项',
      7: '已结项',
      8: '已撤销',
    },
    outsideClass: '当前班级为外派培训班',
  },
  en: {
    status: {
      1: 'Draft',
      2: 'Planned',
      3: 'Open for applications',
      4: 'To be held',
      5: 'In progress',
      6: 'Closing',
      7: 'Closed',
      8: 'Withdrawn',
    },
    outsideClass: 'This class is held by another organization and can’t be opened here.',
  },
})

export function classStatusText(status: number | undefined): string {
  return (classTerms.status as Partial<Record<number, string>>)[status ?? 0] ?? ''
}
