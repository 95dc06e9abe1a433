import { getStepAssessmentList, type ClassStage } from '@/api/class/tasks'
import { ownId } from '@/commons/root'
import type { Loaded } from '@/commons/lists/useLoaded'
import { useKnownFirst } from '@/store/class/knownClasses'

/** The stages of a class, with what the learner has reached in each. */
export function useStages(classId: () => string): Loaded<ClassStage[]> {
  return useKnownFirst('stages', classId, (id) => getStepAssessmentList(id, ownId()))
}
