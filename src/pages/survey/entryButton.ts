import type { SurveyRecord } from '@/api/survey'

/** What the button of a survey's page says, and whether it leads on; without a `record` the entry check decides. */
export function entryButton(record?: SurveyRecord): {
  text: 'enter' | 'see' | 'notBegun' | 'over'
  isOpen: boolean
} {
  if (record?.status === 1) return { text: 'see', isOpen: true }
  switch (record?.researchQuestionary?.status) {
    case 2:
      return { text: 'notBegun', isOpen: false }
    case 4:
    case 5:
      return { text: 'over', isOpen: false }
    default:
      return { text: 'enter', isOpen: true }
  }
}
