import type { StudiedCourse } from '@/api/record/study'
import { dateMinute, type Time } from '@/commons/time'
import { toneOfState, type FactStatus } from '@/components/list/factCard'
import type { ThingCard } from '@/components/list/thingCard'
import { recordStrings } from './i18n/records'

type Stage = { label?: string; time: Time; state?: FactStatus }

/** What a list tells of a course or a learning path: how far the learner is with it, and when they were busy with it. */
export function cardOfStudied(row: StudiedCourse, type: 'course' | 'subject'): ThingCard {
  const { courseInfo, isRequired } = row
  const { label, time, state } = stageOf(row)
  return {
    name: courseInfo.name,
    cover: { type, src: courseInfo.coverPath },
    mark: isNeeded({ isRequired }) ? recordStrings.myCourse.filterRequire[1] : undefined,
    lines: time ? [{ label, text: dateMinute(time) }] : [],
    state,
  }
}

export const isNeeded = ({ isRequired }: Pick<StudiedCourse, 'isRequired'>): boolean =>
  Number(isRequired) === 1

function stageOf({ finishStatus, type, registerTime, lastAccessTime, finishTime }: StudiedCourse): Stage {
  const texts = recordStrings.myCourse
  const [, notBegun, underWay, done] = texts.filterStatus
  switch (finishStatus ?? 0) {
    case 0:
      return {
        label: Number(type) === 1 ? texts.registeredLearningTime : texts.pushLearningTime,
        time: registerTime,
        // Among the learner's own, it waits for them: they have signed up for it, or were told to study it.
        state: { text: notBegun!, tone: 'red' },
      }
    case 1:
      return {
        label: texts.lastLearningTime,
        time: lastAccessTime,
        state: { text: underWay!, tone: toneOfState.underWay },
      }
    case 2:
    case 4:
      return {
        label: texts.finishLearningTime,
        time: finishTime,
        state: { text: done!, tone: toneOfState.finished },
      }
    default:
      return { time: lastAccessTime }
  }
}
