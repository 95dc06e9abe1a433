import type { GenseeInfo } from '@/api/live'
import { componentsStrings } from '@/components/i18n'
import { genseeStrings } from '../i18n'

/**
 * What a tab without content says. In a recording nobody can speak any more, and nobody knows here what the lecturer has
 * shown. Who may not speak isn't invited to.
 */
export function emptyText(
  { status }: Pick<GenseeInfo, 'status'>,
  onAir: 'noMessages' | 'noQuestions' | 'noFiles',
  ban?: string,
): string {
  return status === 2 && !ban ? genseeStrings[onAir] : componentsStrings.componentsStatusComponentsNoContent
}
