import type { ManagedClass } from '@/api/class/teaching'
import { classStatusText } from '@/commons/i18n/classTerms'
import { dateMinute } from '@/commons/time'
import type { Fact, FactStatus } from '@/components/list/factCard'
import { train } from './i18n/train'

/** From here on a class is on its way out. */
const closing = 6

export function toneOfClass(status: number): FactStatus['tone'] {
  return status >= closing ? 'grey' : 'theme'
}

/** What a head teacher reads about a class; the short form says what strangers need, too. */
export function cardOfClass(
  row: ManagedClass,
  form: 'whole' | 'short' = 'whole',
): { title: string; status: FactStatus; lines: Fact[] } {
  const { className, status, startTime, endTime, organization, implementOrganization, teachers } = row
  const period = `${dateMinute(startTime)} ${train.to} ${dateMinute(endTime)}`
  return {
    title: className,
    status: { text: classStatusText(status), tone: toneOfClass(status) },
    lines: [
      { label: train.trainingCycle, text: period },
      { label: train.companyName, text: organization?.name ?? '' },
      { label: train.implementOrganization, text: implementOrganization?.name ?? '' },
      ...(form === 'whole'
        ? [{ label: train.teachers, text: (teachers ?? '').trim().split(/\s/).join(' | ') }]
        : []),
    ],
  }
}
