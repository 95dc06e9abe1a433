import type { Achievements, OverallProgress } from '@/api/class/tasks'

export type RequirementField = keyof Achievements

/** One of the things that a level asks for, and how much of it the learner has. */
export type RequirementRow = { field: RequirementField; reached: number; wanted: number; isMet: boolean }

const hourFields: readonly string[] = ['mustCourseHour', 'chooseCourseHour']

/** By level, the lower one first. What isn't asked for has no row. */
export function requirementRows(progress: OverallProgress): RequirementRow[][] {
  const levels = [...progress.upgradeRequirement].sort((one, other) => one.assessment - other.assessment)
  return levels.map(({ assessment: _level, ...targets }) =>
    (Object.entries(targets) as [RequirementField, number][])
      .filter(([, target]) => target)
      .map(([field, target]) => {
        const reached = progress[field] ?? 0
        // Hours come in hundredths.
        const unit = hourFields.includes(field) ? 100 : 1
        return { field, reached: reached / unit, wanted: target / unit, isMet: reached >= target }
      }),
  )
}
