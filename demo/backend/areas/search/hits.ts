/*
 * Builds the full list that a search runs over, anew at each call, so that changes in other areas
 * show at once. It joins the areas' things with posts, active experts, topics and archived
 * courses, all in the shape of `Hit`. The order carries meaning: the search keeps it among hits
 * that match equally well.
 */
import type { Hit } from '@/api/search'
import type { Demo } from '../../index.ts'
import { createCommunity } from '../community/community.ts'
import { today, type DemoPost } from '../community/posts.ts'
import { createCourses } from '../course/courses.ts'
import { hit, labelsOf, thingsOf } from './things.ts'

/** Everything that can be found by now: things, what people say, who knows about it. What is old comes last. */
export function findable(demo: Demo): Hit[] {
  const { company, of } = demo
  const { people, posts, isRead } = of(createCommunity)
  // This one filter serves both groups of posts below, so an unread post can't slip in through
  // either.
  const written = posts.filter(isRead)
  const foundPost = ({ id, title, words, authorId, topicIds, createTime, expertId }: DemoPost): Hit => ({
    ...hit(9, id, title),
    author: people.find(authorId).fullName,
    // What an expert is paid for isn't told here.
    description: expertId ? undefined : words,
    startTime: createTime,
    labels: labelsOf(demo, topicIds),
  })

  // Each post lands in exactly one of two places, depending on `today`: before the experts, or
  // after the topics. Archived courses close the list but share kind 1 with current ones, so a
  // search for that kind finds both.
  return [
    ...thingsOf(demo),
    ...written.filter(({ createTime }) => today(createTime)).map(foundPost),
    ...people.experts
      .filter(({ activeStatus }) => activeStatus === 1)
      .map(({ id, memberId, introduce, topicIds }) => {
        const { fullName, headPortraitPath } = people.find(memberId)
        return {
          ...hit(10, id, fullName),
          author: fullName,
          authorId: memberId,
          coverPath: headPortraitPath,
          description: introduce,
          labels: labelsOf(demo, topicIds),
        }
      }),
    ...company.topicTypes
      .flatMap(({ topics }) => topics)
      .map(({ id, name }) => ({ ...hit(11, id, name), description: `大家都在聊的${name}` })),
    ...written.filter(({ createTime }) => !today(createTime)).map(foundPost),
    ...of(createCourses).archive.map(({ id, name, coverPath, courseHour }) => ({
      ...hit(1, id, name),
      coverPath,
      resourceHours: courseHour,
    })),
  ]
}
