/*
 * Turns a lecture into the title, status and lines of a card. Lessons to come show the state of
 * their class and where and when it meets; past ones show the fee, who organised them and how
 * satisfied people were. Parts of a lecture may be missing, and each then falls back to an empty
 * text, a zero or the words for no data.
 */
import type { Lecture } from '@/api/centre/lecturer'
import { classStatusText } from '@/commons/i18n/classTerms'
import { dateMinute } from '@/commons/time'
import type { Fact, FactStatus } from '@/components/list/factCard'
import { myLecturer as texts } from './i18n/myLecturer'
import { toneOfClass } from './managedClass'

type LectureCard = { title: string; status?: FactStatus; lines: Fact[] }

/** A score in hundredths. */
export function scoreText(hundredths: number | undefined): string {
  // Zero counts as no score, just like undefined; 8550 becomes `85.50`.
  return hundredths ? (hundredths / 100).toFixed(2) : texts.noData
}

/** Something that the lecturer is about to teach. */
export function cardOfComing({ classActivity, classInfo, classRoomInfo }: Lecture): LectureCard {
  // Without a class the state is 0, which is below the closing limit and so gets the tone `theme`.
  const { status = 0, className = '' } = classInfo ?? {}
  return {
    title: classActivity?.businessName ?? '',
    status: { text: classStatusText(status), tone: toneOfClass(status) },
    lines: [
      { label: texts.className, text: className },
      { label: texts.address, text: classRoomInfo?.classroomAddress || texts.noData },
      { label: texts.time, text: dateMinute(classActivity?.startTime) },
    ],
  }
}

/** Something that they have taught. */
export function cardOfPast({ classActivity, classInfo, cost }: Lecture): LectureCard {
  // The fee comes in hundredths, too: 12050 reads `￥120.5`, while zero or no cost reads `￥0.00`.
  return {
    title: classActivity?.businessName ?? '',
    status: { text: `￥${cost ? cost / 100 : '0.00'}`, tone: 'orange' },
    lines: [
      { label: texts.className, text: classInfo?.className ?? '' },
      { label: texts.orgName, text: classInfo?.organization?.name ?? '' },
      { label: texts.implementOrgName, text: classInfo?.implementOrganization?.name ?? '' },
      { label: texts.satisfaction, text: scoreText(classActivity?.satisfaction) },
    ],
  }
}
