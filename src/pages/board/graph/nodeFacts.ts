/*
 * Turns what the store knows about a node into the first line of the sheet. Every case gives a
 * list of one fact or none, and an empty list stands for data that is missing or a count of zero.
 * It only reads the store and asks for nothing itself, so it has to be called again when the store
 * changes.
 */
import type { CourseStatistics } from '@/api/knowledgeMap'
import { nodeKinds, type NodeKind } from '@/store/board/graphNode'
import type { useKnowledgeMapStore } from '@/store/board/knowledgeMap'
import { filterNum } from './filterNum'
import { knowledgeMapStrings } from '../i18n/graph'

type Fact = { label?: string; text: string }

/** What the sheet tells first of the selected node, by its kind. A count says that there is more in the sheet. */
export function nodeFacts(kind: NodeKind, known: ReturnType<typeof useKnowledgeMapStore>): Fact[] {
  // Some of these strings are labels, while hours and credits are functions that put a number into
  // words.
  const { finished, lecturers, taught, related, requiredCount, counts, hours, credits } = knowledgeMapStrings
  switch (kind) {
    case nodeKinds.content:
      return known.contentTypeInfo ? [{ label: finished, text: finishedText(known.contentTypeInfo) }] : []
    case nodeKinds.tags:
      return counted(counts.tags, known.tagsTypeList.length)
    case nodeKinds.subordinate:
      return counted(counts.subordinate, known.subordinateCount)
    case nodeKinds.interested:
      return counted(counts.interested, known.contentCount)
    case nodeKinds.lectuer:
      return counted(taught, known.contentCount)
    case nodeKinds.subject:
      return counted(related, known.contentCount)
    case nodeKinds.group:
      return counted(requiredCount, known.contentCount)
    case nodeKinds.post:
      // Without studyConfigs the length is undefined, which counted takes as 0, so no fact is
      // shown.
      return counted(requiredCount, known.postTypeInfo.studyConfigs?.length)
    case nodeKinds.position:
      return counted(requiredCount, known.positionTypeInfo.studyConfigs?.length)
    case nodeKinds.person: {
      const { memberName, totalCourseHourScore, totalCreditScore } = known.subordinateTypeInfo
      // The name is only a sign that the person's data is there; it isn't shown. Past this check,
      // hours or credits of 0 still appear, as "-".
      if (!memberName) return []
      return [{ text: `${hours(filterNum(totalCourseHourScore))}  ${credits(filterNum(totalCreditScore))}` }]
    }
    case nodeKinds.course: {
      const names = known.courseTypeInfo?.map(({ lecturerName }) => lecturerName)
      // A missing list and an empty one differ: without courseTypeInfo there is no fact, while a
      // course with no lecturers shows "-".
      return names ? [{ label: lecturers, text: names.join('、') || '-' }] : []
    }
  }
}

function counted(label: string, count = 0): Fact[] {
  return count ? [{ label, text: String(count) }] : []
}

/** Finished and all, of the required courses and of the others. */
function finishedText(statistics: CourseStatistics): string {
  const { requiredNum, requiredFinishNum, electiveNum, electiveFinishNum } = statistics
  const { required, none } = knowledgeMapStrings
  // A total of 0 or none at all gives the word for nothing. A missing finished number counts as 0,
  // so 4 courses with none reported read "(0/4)".
  const text = (all?: number, done?: number): string => (all ? `(${done ?? 0}/${all})` : none)
  return [
    `${required[1]} ${text(requiredNum, requiredFinishNum)}`,
    `${required[0]} ${text(electiveNum, electiveFinishNum)}`,
  ].join('  ')
}
