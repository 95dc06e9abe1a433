import type { StudiedCourse } from '@/api/centre/studyTime'

/** With one decimal at most, and never more than was studied. */
export function studiedMinutes({
  studyTotalTime,
  totalStudyTime = 0,
}: Pick<StudiedCourse, 'studyTotalTime' | 'totalStudyTime'>): number {
  return Math.trunc((studyTotalTime || totalStudyTime / 60) * 10) / 10
}
