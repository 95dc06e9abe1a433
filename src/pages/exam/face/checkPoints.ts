/** After how many answers a face check falls due. */
export type CheckPoint = { subjectIndex: number; isFace: boolean }

/** Spread over the paper. The check before the paper counts as the first. */
export function checkPointsOf(questionCount: number, checkCount: number): CheckPoint[] {
  if (!questionCount) return []
  const places = Array.from({ length: checkCount }, (_, index) =>
    Math.ceil((questionCount / checkCount) * index),
  )
  return [...new Set(places)].map((subjectIndex) => ({ subjectIndex, isFace: subjectIndex === 0 }))
}
