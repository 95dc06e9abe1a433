/*
 * Adds up the seconds a member has logged and counts the courses they finished in the seven days
 * up to `end`, then puts both into one HTML sentence.
 */
import type { NoticeDetails } from '@/api/message'
import type { DemoMember } from '../../company.ts'
import type { Demo } from '../../index.ts'
import { day, minute } from '../../time.ts'
import { createStudyRecords } from '../course/studyRecords.ts'
import { createDeeds } from './deeds.ts'

/** Tells a member what they have studied in the seven days before that moment, if anything. */
export function weekReport(
  { of }: Demo,
  member: DemoMember,
  end: number,
): Pick<NoticeDetails, 'textContent' | 'content'> | undefined {
  // The start is open and the end closed, so reports exactly a week apart never count one moment
  // twice. A missing time becomes 0, which lies outside any present-day week.
  const isThen = (time = 0): boolean => time > end - 7 * day && time <= end
  const seconds = of(createStudyRecords)
    .logs.filter(({ memberId, startedAt }) => memberId === member.id && isThen(startedAt))
    .reduce((sum, log) => sum + log.seconds, 0)
  const finished = of(createDeeds)
    .listOf(member, 'course')
    .filter(({ finishedAt }) => isThen(finishedAt))
  if (!seconds && !finished.length) return undefined
  // Rounded to whole minutes: 90 seconds show as 2, while 20 seconds show as 0 though a report is
  // still made.
  const text = `<p>学习 ${Math.round((seconds * 1000) / minute)} 分钟，完成 ${finished.length} 门课程。</p>`
  return { textContent: text, content: text }
}
