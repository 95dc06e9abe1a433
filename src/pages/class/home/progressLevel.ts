import type { OverallProgress, Requirement, StageProgress } from '@/api/class/tasks'

/** How a class has its learners pass: stage by stage, or over the whole. */
export type ClassProgress = StageProgress | OverallProgress

/** Where the learner stands: 0 begun, 1 passed, 2 excellent, and how much of the way to the next point is done. */
export type ProgressLevel = { level: 0 | 1 | 2; percent: number; hasExcellent: boolean }

/** Without levels to reach, somebody decides. */
export function hasLevels(progress?: ClassProgress | null): progress is ClassProgress {
  if (!progress) return false
  return 'progressFlag' in progress ? progress.progressFlag > 0 : progress.upgradeRequirement.length > 0
}

export function levelOf(progress: ClassProgress): ProgressLevel {
  return 'progressFlag' in progress ? levelByStages(progress) : levelOverall(progress)
}

function levelByStages(progress: StageProgress): ProgressLevel {
  const { progressFlag, chapterNum, excellentChapterNum, chapterAllNum } = progress
  const share = (count: number): number => (chapterAllNum ? percentOf(count / chapterAllNum) : 0)
  return levelWith(share(chapterNum), progressFlag === 2 ? share(excellentChapterNum) : undefined)
}

function levelOverall(progress: OverallProgress): ProgressLevel {
  const reached = (assessment: number): number | undefined => {
    const requirement = progress.upgradeRequirement.find((one) => one.assessment === assessment)
    return requirement && reachedOf(requirement, progress)
  }
  return levelWith(reached(1) ?? 100, reached(2))
}

function levelWith(passed: number, excellent?: number): ProgressLevel {
  const hasExcellent = excellent !== undefined
  if (passed < 100) return { level: 0, percent: passed, hasExcellent }
  return { level: excellent === 100 ? 2 : 1, percent: excellent ?? 100, hasExcellent }
}

/** Each target counts the same; one without any is met. */
function reachedOf({ assessment: _level, ...targets }: Requirement, progress: OverallProgress): number {
  const wanted = Object.entries(targets).filter(([, target]) => target) as [keyof typeof targets, number][]
  const shares = wanted.map(([field, target]) => Math.min(1, (progress[field] ?? 0) / target))
  return wanted.length ? percentOf(shares.reduce((sum, share) => sum + share, 0) / wanted.length) : 100
}

/** With two decimals; what isn't whole never looks whole. */
function percentOf(share: number): number {
  return share < 1 ? Math.min(99.99, Math.round(share * 10_000) / 100) : 100
}
