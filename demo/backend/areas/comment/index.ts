import { randomUUID } from 'node:crypto'
import type { Comment, Discussed, Remark, Reply } from '@/api/comment'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { eachAs, oneOf, only, pageOf, type ById, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { createCourses } from '../course/courses.ts'
import { createLiveRooms } from '../live/rooms.ts'
import { createMentions, newMention } from '../message/mentions.ts'
import { createPaths } from '../path/paths.ts'
import { createComments, type DemoComment } from './discussions.ts'

const root = '/api/v1/system'

/** Words that the firm doesn't want to read. */
const sensitiveWords = ['代刷', '刷课', '赌博']

type Praise = { id: string; memberId: string; objectId: string }
/** What it is about travels with each remark; numbers of a form arrive as text. */
type About = Record<keyof Discussed, string>
type Words = About & { content: string }
type Score = { businessId: string; memberId: string; score: number }

/** What happened, as messages name it, by what was talked about. */
const deeds: Partial<Record<string, { reply: string; praise: string }>> = {
  1: { reply: 'course_reply', praise: 'course_praise' },
  2: { reply: 'subject_reply', praise: 'subject_praise' },
  3: { reply: 'knowledge_discuss_reply', praise: 'knowledge_discuss_parise' },
  4: { reply: 'class_reply', praise: 'class_praise' },
  6: { reply: 'mall_comment_reply', praise: 'mall_comment_praise' },
  8: { reply: 'mall_comment_reply', praise: 'mall_comment_praise' },
  9: { reply: 'microclass_comment_reply', praise: 'microclass_discuss_praise' },
}
const ofWork = { reply: 'microclass_work_comment_reply', praise: 'microclass_work_discuss_praise' }

/** What members have given, of ten points, whatever it is for. */
export const createScores = (): Score[] => []

/** Comments with all that belongs to them, and scores. The rule COMMENT_AUDIT "1" has each remark reviewed first. */
export const area: Area = (app, { of, rules, sessions, company }) => {
  const comments = of(createComments)
  const praises: Praise[] = []

  /** With the praise of whoever asks. */
  function seenBy<T extends Remark>(member: DemoMember, remark: T): T {
    const own = praises.find(({ memberId, objectId }) => memberId === member.id && objectId === remark.id)
    return { ...remark, praiseId: own?.id ?? '' }
  }

  app.get<Paged & { Querystring: { businessId: string } }>(`${root}/comment/front`, (request) => {
    const member = sessions.memberOf(request)
    // A work has been talked about in each of its stages.
    const wanted = request.query.businessId.split(',')
    const found = comments
      .filter(({ businessId }) => wanted.includes(businessId))
      .sort((a, b) => (b.topStatus ?? 0) - (a.topStatus ?? 0) || b.createTime - a.createTime)
    return eachAs(pageOf(found, request.query), ({ businessId: _businessId, ...comment }): Comment => ({
      ...seenBy(member, comment),
      replies: comment.replies.map((reply) => seenBy(member, reply)),
    }))
  })

  app.post<{ Body: { text: string } }>(`${root}/sensitive/judge-str`, (request) =>
    sensitiveWords.filter((word) => request.body.text.includes(word)),
  )

  /** Whoever is answered or praised finds it among their mentions. */
  function mention(
    memberId: string,
    sender: DemoMember,
    { businessId, businessType, title, ext }: About,
    deed: 'reply' | 'praise',
    words: { textContent: string; level?: number; type?: number },
  ): void {
    const member = company.members.find(({ id }) => id === memberId)
    const codes = businessType === '9' && ext === '1' ? ofWork : deeds[businessType]
    if (!member || member === sender || !codes) return
    const about = { code: codes[deed], businessId, sourceTitle: title, ...words }
    of(createMentions)(member).unshift(newMention(sender, about))
  }

  function written(member: DemoMember, content: string): Remark {
    return {
      id: randomUUID(),
      memberId: member.id,
      memberName: member.fullName,
      avatarId: member.headPortraitPath ?? '',
      content,
      createTime: Date.now(),
      praiseCount: 0,
      praiseId: '',
    }
  }
  const reviewed = { auditStatus: 0 }

  app.post<{ Body: Words }>(`${root}/comment`, (request) => {
    const member = sessions.memberOf(request)
    const { businessId, content } = request.body
    if (rules.textOf('COMMENT_AUDIT', request) === '1') return reviewed
    const comment: DemoComment = { ...written(member, content), commentCount: 0, replies: [], businessId }
    comments.push(comment)
    return only(comment, 'id', 'memberId', 'content')
  })
  app.post<{ Body: Words & { commentId: string; parentId?: string; toMemberId: string } }>(
    `${root}/comment/reply`,
    (request) => {
      const member = sessions.memberOf(request)
      const { commentId, content, parentId = '', toMemberId } = request.body
      const comment = oneOf(comments, commentId)
      if (rules.textOf('COMMENT_AUDIT', request) === '1') return reviewed
      const addressed = [comment, ...comment.replies].find(({ memberId }) => memberId === toMemberId)
      const toMemberName = addressed?.memberName ?? ''
      const reply: Reply = { ...written(member, content), parentId, toMemberId, toMemberName }
      comment.replies.push(reply)
      comment.commentCount += 1
      const words = { textContent: content, level: addressed === comment ? 1 : 2 }
      mention(toMemberId, member, request.body, 'reply', words)
      return only(reply, 'id', 'memberId', 'content', 'parentId', 'praiseCount', 'toMemberId')
    },
  )

  app.delete<ById>(`${root}/comment/:id`, (request) => {
    const comment = oneOf(comments, request.params.id)
    if (comment.memberId !== sessions.memberOf(request).id) refuse(3, 403)
    comments.splice(comments.indexOf(comment), 1)
    return {}
  })
  app.delete<ById>(`${root}/comment/del-reply/:id`, (request) => {
    const { id } = request.params
    const comment = comments.find(({ replies }) => replies.some((reply) => reply.id === id))
    const reply = oneOf(comment?.replies ?? [], id)
    if (reply.memberId !== sessions.memberOf(request).id) refuse(3, 403)
    comment!.replies.splice(comment!.replies.indexOf(reply), 1)
    comment!.commentCount -= 1
    return {}
  })

  const remarks = (): Remark[] => comments.flatMap((comment) => [comment, ...comment.replies])
  app.post<{ Body: About & { objectId: string } }>(`${root}/comment/praise`, (request) => {
    const member = sessions.memberOf(request)
    const { id: memberId } = member
    const { objectId } = request.body
    const known = praises.find((praise) => praise.memberId === memberId && praise.objectId === objectId)
    if (known) return only(known, 'id')
    const praised = oneOf(remarks(), objectId)
    praised.praiseCount += 1
    const isComment = comments.some((comment) => comment === praised)
    const words = { textContent: praised.content, type: isComment ? 1 : 2 }
    mention(praised.memberId, member, request.body, 'praise', words)
    const praise = { id: randomUUID(), memberId, objectId }
    praises.push(praise)
    return only(praise, 'id')
  })
  app.delete<ById>(`${root}/comment/cancel-praise/:id`, (request) => {
    const praise = oneOf(praises, request.params.id)
    praises.splice(praises.indexOf(praise), 1)
    oneOf(remarks(), praise.objectId).praiseCount -= 1
    return {}
  })

  const reports: { memberId: string; id: string; type: string; accuseNote: string }[] = []
  app.put<ById & { Body: { type: string; accuseNote: string } }>(
    `${root}/comment-accuse/save/:id`,
    (request) => {
      const { id } = oneOf(remarks(), request.params.id)
      const { type, accuseNote } = request.body
      reports.push({ memberId: sessions.memberOf(request).id, id, type, accuseNote })
      return {}
    },
  )
  /** What administrators would see. */
  app.get('/demo-backend/reports', () => reports)

  /* Scores: people give up to ten points, an average counts tenths. */

  const scores = of(createScores)
  /** As many as are taken to have scored a course before the demo begins. */
  const earlierVoters = 10

  app.get<ById>('/api/v1/course-study/score/:id', (request) => {
    const { id: memberId } = sessions.memberOf(request)
    const { id } = request.params
    const own = scores.find((score) => score.businessId === id && score.memberId === memberId)
    return own ? only(own, 'score') : {}
  })
  app.post<{ Body: { businessId: string; score: string } }>(
    '/api/v1/course-study/course-front/score',
    (request) => {
      const { id: memberId } = sessions.memberOf(request)
      const { businessId, score } = request.body
      const scored = [...of(createCourses).courses, ...of(createPaths)]
      const course = scored.find(({ id }) => id === businessId) ?? of(createLiveRooms).broadcastOf(businessId)
      const voters = earlierVoters + scores.filter((given) => given.businessId === businessId).length
      const before = course?.avgScore ?? 0
      const avgScore = Math.round((before * voters + Number(score) * 10) / (voters + 1))
      scores.push({ businessId, memberId, score: Number(score) })
      if (course) course.avgScore = avgScore
      return { avgScore }
    },
  )
}
