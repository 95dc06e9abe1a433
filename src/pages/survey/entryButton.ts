import type { SurveyStanding } from '@/api/survey'

/**
 * What the button of a survey's page says, and whether it leads on. The entry check decides where there is no `record`,
 * and where the survey `hasBegun` since.
 */
export function entryButton(
  record?: SurveyStanding,
  hasBegun = false,
): {
  text: 'enter' | 'see' | 'notBegun' | 'over'
  isOpen: boolean
} {
  if (record?.status === 1) return { text: 'see', isOpen: true }
  switch (record?.researchQuestionary?.status) {
    case 2:
      return hasBegun ? { text: 'enter', isOpen: true } : { text: 'notBegun', isOpen: false }
    case 4:
    case 5:
      return { text: 'over', isOpen: false }
    default:
      return { text: 'enter', isOpen: true }
  }
}
