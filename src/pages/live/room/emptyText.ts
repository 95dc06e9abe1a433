import type { GenseeInfo } from '@/api/live'
import { componentsStrings } from '@/components/i18n'
import { genseeStrings } from '../i18n'

/**
 * What a tab without content says. In a recording nobody can speak any more, and nobody knows here what the lecturer has
 * shown.
 */
export function emptyText(
  { status }: Pick<GenseeInfo, 'status'>,
  onAir: 'noMessages' | 'noQuestions' | 'noFiles',
): string {
  return status === 2 ? genseeStrings[onAir] : componentsStrings.componentsStatusComponentsNoContent
}
