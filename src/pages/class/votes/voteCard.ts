import type { ClassVote, VoteStatus } from '@/api/class/votes'
import { dateMinute } from '@/commons/time'
import type { Fact, FactStatus } from '@/components/list/factCard'
import { voteStrings as texts } from '../i18n/voteStrings'

const tones: Record<VoteStatus, FactStatus['tone']> = {
  1: 'orange',
  2: 'theme',
  3: 'green',
  4: 'grey',
  5: 'grey',
  6: 'orange',
}

/** A vote in a list. */
export function cardOfVote({ name, status, publishMember, joinNumber, endTime }: ClassVote): {
  title: string
  status: FactStatus
  lines: Fact[]
} {
  return {
    title: name,
    status: { text: texts.status[status], tone: tones[status] },
    lines: [
      { label: texts.publisher, text: publishMember?.fullName ?? '' },
      { label: texts.joined, text: String(joinNumber) },
      { label: texts.endTime, text: dateMinute(endTime) },
    ],
  }
}
