/*
 * Turns the things of nine areas into hits of one common shape, each under its own kind number.
 * `thingsOf` asks every area for its present state and drops what learners shouldn't see; `hit`
 * supplies the required fields, and `labelsOf` turns topic ids into labels where an area has
 * topics. Nothing is cached, so the list is only true for the moment of the call.
 */
import type { Hit, HitKind } from '@/api/search'
import type { Demo } from '../../index.ts'
import { createClasses } from '../class/classes.ts'
import { createCompetitions, progressOf } from '../competition/competitions.ts'
import { createCourses } from '../course/courses.ts'
import { createExams } from '../exam/exams.ts'
import { createKnowledge } from '../knowledge/items.ts'
import { createLiveRooms } from '../live/rooms.ts'
import { createPaths } from '../path/paths.ts'
import { createGoods } from '../points/mall/goods.ts'
import { createSurveys } from '../survey/surveys.ts'

/**
 * Callers spread this first and add the fields of their kind after it.
 */
export function hit(resourceType: HitKind, id: string, name: string): Hit {
  return { id, resourceType, name }
}

/** The topics of a thing, by their ids; some areas keep these in records. */
export function labelsOf(
  { company }: Demo,
  wanted?: (string | { topicId?: string })[] | null,
): NonNullable<Hit['labels']> {
  // Plain ids and records with a `topicId` may be mixed. Without a list, `ids` stays undefined and
  // no topic passes the filter, so the result is an empty array, never undefined.
  const ids = wanted?.map((topic) => (typeof topic === 'string' ? topic : topic.topicId))
  // Filtering the company's topics, not the wanted ids, gives labels in the company's order,
  // ignores ids it doesn't know and yields one label for an id that is named twice.
  return company.topicTypes
    .flatMap(({ topics }) => topics)
    .filter(({ id }) => ids?.includes(id))
    .map((topic) => ({ ...topic, group: 1 }))
}

/**
 * Everything that learners can open at this moment, each as its own area has it: what is published, renamed or
 * withdrawn there is so here, too. The most wanted kinds come first.
 */
export function thingsOf(demo: Demo): Hit[] {
  const { of } = demo
  // Read once, so that all exams are judged by the same moment.
  const now = Date.now()
  // Gives 1 before the start, 3 after the end and 2 in between, both borders included. With `now`
  // at 1000, a start of 1200 gives 1 and an end of 900 gives 3. Without any times the defaults are
  // 0 and `now`, which gives 2: always open. Exams translate these into their own states, so one
  // that hasn't begun gets `examStatus` 3.
  const timely = ({ startTime = 0, endTime = now }: { startTime?: number; endTime?: number }): 1 | 2 | 3 =>
    startTime > now ? 1 : endTime < now ? 3 : 2

  // Tags are stripped from descriptions because the search escapes them later and would show them
  // as text. A path without a `subjectType` gets 4 if it has a `url`, else 1. Knowledge has no
  // company topics here: a name with 模板 earns the label `word-template`, which is what a search by
  // that `labelId` finds. Each area has its own rule for what is hidden, such as `isWithdrawn`,
  // `isGone` or a status, so a new state there may need a change here.
  return [
    ...of(createCourses)
      .courses.filter(({ isWithdrawn }) => !isWithdrawn)
      .map(({ id, name, description, coverPath, courseHour, topicIds }) => ({
        ...hit(1, id, name),
        description: description?.replace(/<[^>]+>/g, ''),
        coverPath,
        resourceHours: courseHour,
        labels: labelsOf(demo, topicIds),
      })),
    ...of(createPaths).map(({ id, name = '', coverPath, url, subjectType, topicIds }) => ({
      ...hit(2, id, name),
      coverPath,
      url,
      subjectType: subjectType ?? (url ? 4 : 1),
      labels: labelsOf(demo, topicIds),
    })),
    ...of(createLiveRooms)
      .listed()
      .map((broadcast) => ({
        ...hit(3, broadcast.id, broadcast.subject ?? ''),
        author: broadcast.lecturers?.map(({ lecturerName }) => lecturerName).join('、'),
        coverPath: broadcast.coverPath,
        liveStatus: broadcast.status,
        startTime: broadcast.startTime,
        endTime: broadcast.endTime,
        labels: labelsOf(demo, broadcast.businessTopics),
      })),
    ...of(createKnowledge)
      .items.filter(({ auditStatus, isGone }) => auditStatus === 1 && !isGone)
      .map(({ id, name, type, uploadMember, createTime }) => ({
        ...hit(4, id, name),
        knowledgeType: type,
        author: uploadMember.fullName,
        startTime: createTime,
        labels: name.includes('模板') ? [{ id: 'word-template', name: '模板', group: 0 }] : [],
      })),
    ...of(createCompetitions)
      .competitions.filter(({ refusedWith }) => !refusedWith)
      .map((competition) => ({
        ...hit(5, competition.id, competition.name),
        author: competition.holdName,
        coverPath: competition.coverPath,
        gameStatus: progressOf(competition),
        startTime: competition.competitionBegin,
        endTime: competition.competitionEnd,
      })),
    ...of(createExams)
      .filter(({ status, sourceType }) => status === 3 && sourceType === 1)
      .map(({ id, name, startTime, endTime, topic }) => ({
        ...hit(6, id, name),
        startTime,
        endTime,
        examStatus: { 1: 3, 2: 5, 3: 6 }[timely({ startTime, endTime })],
        labels: labelsOf(demo, topic),
      })),
    ...of(createSurveys)
      .filter(({ isForOthers, isPart, status }) => !isForOthers && !isPart && status < 5)
      .map(({ id, name, status, startTime, endTime }) => ({
        ...hit(7, id, name),
        startTime,
        endTime,
        researchStatus: status,
      })),
    ...of(createClasses).map((info) => ({
      ...hit(8, info.id, info.className),
      author: info.implementOrganization.name,
      coverPath: info.coverPath,
      trainStatus: info.status,
      startTime: info.startTime,
      endTime: info.endTime,
      labels: labelsOf(demo, info.topics),
    })),
    ...of(createGoods)
      .filter(({ isGone }) => !isGone)
      .map(({ id, name, integral, masterImgPath, description }) => ({
        ...hit(12, id, name),
        goodsIntegral: integral,
        coverPath: masterImgPath,
        description: description?.replace(/<[^>]+>/g, ''),
      })),
  ]
}
