import type {
  AskAuditEntry,
  AskReportRecord,
  AskReviewRecord,
  AuditKind,
  ManagedTopic,
} from '@/api/community/mine'
import type { AuditStatus } from '@/api/community/records'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { eachAs, oneOf, pageOf, sliceOf, type ById, type Paged, type Sliced } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { createCommunity, type Report } from './community.ts'
import { today, type DemoPost, type DemoRemark } from './posts.ts'

const bar = '/api/v1/ask-bar'

/** A post or a discussion that waits for its review, or what somebody has reported. */
type Audit = AskAuditEntry & { subject: DemoPost | DemoRemark; reports: Report[] }

/** What a member has written and follows, and what the managers of topics decide. */
export const personal: Area = (app, demo) => {
  const { of, sessions } = demo
  const community = of(createCommunity)
  const { people, posts, remarks, follows, reports } = community

  app.get(`${bar}/attention/attention-count`, (request) => {
    const { id } = sessions.memberOf(request)
    const own = follows.filter(({ memberId }) => memberId === id)
    const count = (isWanted: (type: number) => boolean): number =>
      own.filter(({ businessType }) => isWanted(businessType)).length
    return {
      contentCount: count((type) => type > 2),
      expertCount: count((type) => type === 1),
      topicCount: count((type) => type === 2),
    }
  })
  app.get<Paged & { Querystring: { typeId?: string } }>(`${bar}/attention/topic-page`, (request) => {
    const member = sessions.memberOf(request)
    const { typeId } = request.query
    const ofType = demo.company.topicTypes.filter(({ id }) => !typeId || id === typeId)
    const topics = ofType.flatMap((type) => type.topics).map((topic) => community.topic(member, topic))
    return pageOf(
      topics.filter(({ attention }) => attention?.id),
      request.query,
    )
  })
  app.get<Paged>(`${bar}/attention/content-page`, (request) => {
    const member = sessions.memberOf(request)
    const followed = posts.filter((post) =>
      follows.some(({ memberId, businessId }) => memberId === member.id && businessId === post.id),
    )
    return eachAs(pageOf(followed, request.query), (post) => community.seen(member, post))
  })

  const ownOf = (member: DemoMember, type: number): DemoPost[] =>
    posts.filter((post) => post.authorId === member.id && post.type === type)
  /** As on the platform: the topics stand in the post's own record only. */
  app.get<Sliced>(`${bar}/question/my-question`, (request) => {
    const member = sessions.memberOf(request)
    return eachAs(sliceOf(ownOf(member, 1), request.query), (post) => ({
      ...community.seen(member, post),
      questionTopics: undefined,
    }))
  })
  app.get<Paged>(`${bar}/question/my-article`, (request) => {
    const member = sessions.memberOf(request)
    return eachAs(pageOf(ownOf(member, 2), request.query), (post) => community.seen(member, post))
  })
  app.get<Paged>(`${bar}/discuss/my-discuss`, (request) => {
    const member = sessions.memberOf(request)
    const own = remarks.filter(({ authorId }) => authorId === member.id).reverse()
    return eachAs(pageOf(own, request.query), (remark) => ({
      ...community.seenRemark(member, remark),
      question: community.seen(member, oneOf(posts, remark.postId)),
      type: remark.discussId ? 2 : 1,
    }))
  })

  /* Managers */

  app.get(`${bar}/topic/my-manage-count`, (request) => ({
    result: people.managedBy(sessions.memberOf(request)).length,
  }))
  app.get<Paged>(`${bar}/topic/my-manage`, (request) => {
    const member = sessions.memberOf(request)
    const managed = people.managedBy(member)
    const topics = community.topics().filter(({ id }) => managed.includes(id))
    const added = (id: string, isQuestion: boolean): number =>
      posts.filter(
        (post) => post.topicIds.includes(id) && (post.type === 1) === isQuestion && today(post.createTime),
      ).length
    return eachAs(pageOf(topics, request.query), (topic): ManagedTopic => ({
      ...community.topic(member, topic),
      addQuestion: added(topic.id, true),
      addArticle: added(topic.id, false),
    }))
  })

  /** What has been decided, by the id of the entry. It holds for the reports that there were by then. */
  const decisions = new Map<string, { auditStatus: AuditStatus; auditNote: string; reportCount: number }>()
  /** Of a review, the record itself tells: its author may have changed it since. */
  function statusOf(id: string, subject: DemoPost | DemoRemark, reports: Report[]): AuditStatus {
    if (!reports.length) return subject.auditStatus
    const decision = decisions.get(id)
    return decision?.reportCount === reports.length ? decision.auditStatus : 0
  }

  function auditsOf(member: DemoMember): Audit[] {
    const isManaged = (subject: DemoPost | DemoRemark): boolean =>
      community.manages(member, 'postId' in subject ? oneOf(posts, subject.postId) : subject)
    const everything = [...posts, ...remarks]
    const reviews = everything
      .filter((subject) => subject.auditStatus !== 1 || decisions.has(`review-${subject.id}`))
      .map((subject) => ({ id: `review-${subject.id}`, subject, reports: [] as Report[] }))
    const reported = [...new Set(reports.map(({ businessId }) => businessId))].flatMap((id) => {
      const subject = everything.find((one) => one.id === id)
      const own = reports.filter(({ businessId }) => businessId === id)
      return subject ? [{ id: `report-${id}`, subject, reports: own }] : []
    })
    return [...reported, ...reviews]
      .filter(({ subject }) => isManaged(subject))
      .map(({ id, subject, reports }) => {
        const isRemark = 'postId' in subject
        const kind = isRemark ? 4 : subject.type
        const reportKind = isRemark ? (subject.discussId ? 8 : 7) : 6
        return {
          id,
          subject,
          reports,
          businessType: (reports.length ? reportKind : kind) as AuditKind,
          auditStatus: statusOf(id, subject, reports),
          content: isRemark ? subject.content : `<p>${subject.title}</p>${subject.content}`,
          commitMember: people.find(reports[0]?.memberId ?? subject.authorId),
          createTime: reports[0]?.createTime ?? subject.createTime,
        }
      })
      .sort((a, b) => b.createTime - a.createTime)
  }

  app.get<Sliced & { Querystring: { auditStatus?: string } }>(`${bar}/audit/front`, (request) => {
    const { auditStatus = '' } = request.query
    const found = auditsOf(sessions.memberOf(request)).filter(
      (audit) => !auditStatus || String(audit.auditStatus) === auditStatus,
    )
    return eachAs(
      sliceOf(found, request.query),
      ({ subject: _subject, reports: _reports, ...entry }): AskAuditEntry => entry,
    )
  })

  type Asked = { Querystring: { id: string } }
  app.get<Asked>(`${bar}/audit/accuse-detail`, (request): AskReportRecord => {
    const audit = oneOf(auditsOf(sessions.memberOf(request)), request.query.id)
    const { subject } = audit
    const { type, title } = 'postId' in subject ? oneOf(posts, subject.postId) : subject
    return {
      accuseNum: audit.reports.length,
      accuseContent: audit.content,
      auditStatus: audit.auditStatus,
      auditNote: decisions.get(audit.id)?.auditNote,
      sourceMember: people.find(subject.authorId),
      question: { type: 'postId' in subject ? undefined : type, title },
      accuses: audit.reports.map(({ memberId, accuseNote, type, createTime }) => ({
        accuseMember: people.find(memberId),
        accuseNote,
        accuseType: Number(type),
        createTime,
      })),
    }
  })
  for (const path of ['question-detail', 'discuss-detail'])
    app.get<Asked>(`${bar}/audit/${path}`, (request): AskReviewRecord => {
      const member = sessions.memberOf(request)
      const audit = oneOf(auditsOf(member), request.query.id)
      const { subject, businessType } = audit
      const post = 'postId' in subject ? oneOf(posts, subject.postId) : subject
      const question = community.seen(member, post)
      return {
        sourceMember: people.find(subject.authorId),
        businessType,
        auditNote: subject.auditNote,
        questionTopics: question.questionTopics,
        question,
        ...('postId' in subject && { discuss: community.seenRemark(member, subject) }),
      }
    })
  app.put<ById & { Body: { auditStatus: string; auditNote?: string } }>(
    `${bar}/audit/verify/:id`,
    (request) => {
      const audit = oneOf(auditsOf(sessions.memberOf(request)), request.params.id)
      // Another manager was faster.
      if (audit.auditStatus !== 0) refuse(3)
      const auditStatus = request.body.auditStatus === '1' ? 1 : 2
      const auditNote = request.body.auditNote ?? ''
      decisions.set(audit.id, { auditStatus, auditNote, reportCount: audit.reports.length })
      // Who agrees with a report hides what was reported.
      if (audit.reports.length) audit.subject.accuseStatus = auditStatus === 1 ? 1 : 0
      else Object.assign(audit.subject, { auditStatus, auditNote })
      return { result: 1 }
    },
  )
}
