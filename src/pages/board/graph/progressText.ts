import { knowledgeMapStrings } from '../i18n/graph'

/** How much of what somebody has to study is finished. */
export function progressText({ finishNum, totalNum }: { finishNum?: number; totalNum?: number }): string {
  return totalNum ? `${finishNum ?? 0}/${totalNum}` : knowledgeMapStrings.notPlanned
}
