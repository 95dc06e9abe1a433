/*
 * Serves a member's follows, posts and discussions, and the list of reviews and reports for those
 * who manage topics. That list is not stored: auditsOf builds it anew for each request from posts,
 * remarks and reports, and keeps what the member manages. Only the decisions are remembered, by
 * the id of the entry. The verify handler writes a decision to that map and to the post or remark
 * itself, so the next list shows the outcome.
 */
import type {
  AskAuditEntry,
  AskReportRecord,
  AskReviewRecord,
  AuditKind,
  ManagedTopic,
} from '@/api/community/mine'
import type { AskMember, AuditStatus } from '@/api/community/records'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { eachAs, oneOf, only, pageOf, sliceOf, type ById, type Paged, type Sliced } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { createCommunity, type Report } from './community.ts'
import { today, type DemoPost, type DemoRemark } from './posts.ts'

const bar = '/api/v1/ask-bar'

/** A post or a discussion that waits for its review, or what somebody has reported. */
type Audit = AskAuditEntry & { subject: DemoPost | DemoRemark; reports: Report[]; since: number }

/** What a member has written and follows, and what the managers of topics decide. */
export const personal: Area = (app, demo) => {
  const { of, sessions } = demo
  const community = of(createCommunity)
  const { people, posts, remarks, follows, reports } = community

  app.get(`${bar}/attention/attention-count`, (request) => {
    const { id } = sessions.memberOf(request)
    const own = follows.filter(({ memberId }) => memberId === id)
    // The kinds of follows are told by number: 1 is an expert, 2 a topic, and anything above is
    // content.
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
    // Whether a topic is followed is known only from its view for this member, so the views are
    // made first and those without an attention id are dropped before paging.
    const topics = ofType.flatMap((type) => type.topics).map((topic) => community.listedTopic(member, topic))
    return pageOf(
      topics.filter(({ attention }) => attention?.id),
      request.query,
    )
  })
  app.get<Paged>(`${bar}/attention/content-page`, (request) => {
    const member = sessions.memberOf(request)
    // The result keeps the order of the posts, not the order in which they were followed.
    const followed = posts.filter((post) =>
      follows.some(({ memberId, businessId }) => memberId === member.id && businessId === post.id),
    )
    return eachAs(pageOf(followed, request.query), (post) => community.listed(member, post))
  })

  // Types 1 and 2 are asked for below, questions and articles. There is no check with isRead, so
  // members find their waiting and rejected posts here.
  const ownOf = (member: DemoMember, type: number): DemoPost[] =>
    posts.filter((post) => post.authorId === member.id && post.type === type)
  app.get<Sliced>(`${bar}/question/my-question`, (request) => {
    const member = sessions.memberOf(request)
    return eachAs(sliceOf(ownOf(member, 1), request.query), (post) => community.listed(member, post))
  })
  app.get<Paged>(`${bar}/question/my-article`, (request) => {
    const member = sessions.memberOf(request)
    return eachAs(pageOf(ownOf(member, 2), request.query), (post) => ({
      ...community.listed(member, post),
      questionTopics: community.seen(member, post).questionTopics,
    }))
  })
  app.get<Paged>(`${bar}/discuss/my-discuss`, (request) => {
    const member = sessions.memberOf(request)
    // The filter copies, so reversing does not turn the shared array round. The sort is stable, so
    // of two remarks with the same createTime the one stored later comes first.
    const own = remarks
      .filter(({ authorId }) => authorId === member.id)
      .reverse()
      .sort((a, b) => b.createTime - a.createTime)
    return eachAs(pageOf(own, request.query), (remark) => community.listedRemark(member, remark))
  })

  /* Managers */

  const toldOf = (memberId: string): Pick<AskMember, 'fullName' | 'headPortraitPath'> =>
    only(people.find(memberId), 'fullName', 'headPortraitPath')

  app.get(`${bar}/topic/my-manage-count`, (request) => ({
    result: people.managedBy(sessions.memberOf(request)).length,
  }))
  app.get<Paged>(`${bar}/topic/my-manage`, (request) => {
    const member = sessions.memberOf(request)
    const managed = people.managedBy(member)
    const topics = community.topics().filter(({ id }) => managed.includes(id))
    // With isQuestion false everything that is not of type 1 counts, so shares are added to the
    // articles.
    const added = (id: string, isQuestion: boolean): number =>
      posts.filter(
        (post) => post.topicIds.includes(id) && (post.type === 1) === isQuestion && today(post.createTime),
      ).length
    // The topics are paged before counting, so the posts are searched only for those that are
    // shown.
    const { items } = pageOf(topics, request.query)
    return {
      items: items.map((topic): ManagedTopic => ({
        ...only(community.topic(topic), 'id', 'name', 'attachmentIdPath'),
        addQuestion: added(topic.id, true),
        addArticle: added(topic.id, false),
      })),
    }
  })

  /** What has been decided, by the id of the entry. It holds for the reports that there were by then. */
  const decisions = new Map<string, { auditStatus: AuditStatus; auditNote: string; reportCount: number }>()
  /** Of a review, the record itself tells: its author may have changed it since. */
  function statusOf(id: string, subject: DemoPost | DemoRemark, reports: Report[]): AuditStatus {
    if (!reports.length) return subject.auditStatus
    // A decision made on two reports no longer matches once a third comes in: the status falls
    // back to 0, and the entry can be decided again.
    const decision = decisions.get(id)
    return decision?.reportCount === reports.length ? decision.auditStatus : 0
  }

  function auditsOf(member: DemoMember): Audit[] {
    const isManaged = (subject: DemoPost | DemoRemark): boolean => {
      // A remark whose post has gone belongs to no topic, so no manager gets to see it.
      const post = 'postId' in subject ? community.postOf(subject) : subject
      return !!post && community.manages(member, post)
    }
    const everything = [...posts, ...remarks]
    // Besides what has not passed, this keeps what was decided here. A text that a manager has let
    // through stays listed with status 1, while one that passed by itself never shows up.
    const reviews = everything
      .filter((subject) => subject.auditStatus !== 1 || decisions.has(`review-${subject.id}`))
      .map((subject) => ({ id: `review-${subject.id}`, subject, reports: [] as Report[] }))
    // However many reports a thing has, it gets one entry, and none if it has been deleted. The
    // same thing may also be up for review, so the prefixes "report-" and "review-" keep the two
    // ids apart.
    const reported = [...new Set(reports.map(({ businessId }) => businessId))].flatMap((id) => {
      const subject = everything.find((one) => one.id === id)
      const own = reports.filter(({ businessId }) => businessId === id)
      return subject ? [{ id: `report-${id}`, subject, reports: own }] : []
    })
    return [...reported, ...reviews]
      .filter(({ subject }) => isManaged(subject))
      .map(({ id, subject, reports }) => {
        // The number depends on why the entry is here. Up for review, a remark is 4 and a post
        // keeps its own type; reported, a reply is 8, a discussion 7 and a post 6. For example, an
        // article is 2 in a review and 6 in a report.
        const isRemark = 'postId' in subject
        const kind = isRemark ? 4 : subject.type
        const reportKind = isRemark ? (subject.discussId ? 8 : 7) : 6
        // Having reports or not decides the rest as well: a reported thing shows the member and
        // time of its first report, one up for review its author and the time it was written.
        return {
          id,
          subject,
          reports,
          businessType: (reports.length ? reportKind : kind) as AuditKind,
          auditStatus: statusOf(id, subject, reports),
          content: isRemark ? subject.content : `<p>${subject.title}</p>${subject.content}`,
          commitMember: toldOf(reports[0]?.memberId ?? subject.authorId),
          since: reports[0]?.createTime ?? subject.createTime,
        }
      })
      .sort((a, b) => b.since - a.since)
  }

  app.get<Sliced & { Querystring: { auditStatus?: string } }>(`${bar}/audit/front`, (request) => {
    const { auditStatus = '' } = request.query
    // The status is compared as text, so "0" finds the waiting entries, and an empty or absent
    // value lets all through.
    const found = auditsOf(sessions.memberOf(request)).filter(
      (audit) => !auditStatus || String(audit.auditStatus) === auditStatus,
    )
    // The subject, the reports and the time of sorting serve only this code and are taken out
    // before the entry is sent.
    return eachAs(
      sliceOf(found, request.query),
      ({ subject: _subject, reports: _reports, since: _since, ...entry }): AskAuditEntry => entry,
    )
  })

  type Asked = { Querystring: { id: string } }
  app.get<Asked>(`${bar}/audit/accuse-detail`, (request): AskReportRecord => {
    // The entry is looked for among the asking member's own audits, which is also the check of
    // rights: what the member does not manage is not found.
    const audit = oneOf(auditsOf(sessions.memberOf(request)), request.query.id)
    const { subject } = audit
    // A remark has no title, so the one of its post is shown. The type of that post is left out of
    // the answer.
    const { type, title } = 'postId' in subject ? oneOf(posts, subject.postId) : subject
    return {
      accuseNum: audit.reports.length,
      accuseContent: audit.content,
      auditStatus: audit.auditStatus,
      auditNote: decisions.get(audit.id)?.auditNote,
      sourceMember: only(people.find(subject.authorId), 'fullName'),
      question: { type: 'postId' in subject ? undefined : type, title },
      accuses: audit.reports.map(({ memberId, accuseNote, type, createTime }) => ({
        accuseMember: toldOf(memberId),
        accuseNote,
        accuseType: Number(type),
        createTime,
      })),
    }
  })
  for (const path of ['question-detail', 'discuss-detail'])
    app.get<Asked>(`${bar}/audit/${path}`, (request): AskReviewRecord => {
      // Both paths run the same code; whether the subject is a remark or a post decides the shape
      // of the answer, not the path.
      const member = sessions.memberOf(request)
      const audit = oneOf(auditsOf(member), request.query.id)
      const { subject, businessType } = audit
      const sourceMember = toldOf(subject.authorId)
      if ('postId' in subject) {
        const { title } = oneOf(posts, subject.postId)
        return { sourceMember, question: { title }, discuss: only(subject, 'content', 'createTime') }
      }
      const { questionTopics } = community.seen(member, subject)
      // The const assertion keeps the names as literals, so that only can tell which fields it
      // returns.
      const told = ['title', 'content', 'img', 'videoPath', 'videoCoverPath', 'createTime'] as const
      return {
        ...{ sourceMember, businessType, questionTopics },
        auditNote: subject.auditNote,
        question: only(subject, ...told),
        // An empty record, as there is no discussion.
        discuss: {},
      }
    })
  app.put<ById & { Body: { auditStatus: string; auditNote?: string } }>(
    `${bar}/audit/verify/:id`,
    (request) => {
      const audit = oneOf(auditsOf(sessions.memberOf(request)), request.params.id)
      // Another manager was faster.
      if (audit.auditStatus !== 0) refuse(3)
      // Only "1" is a yes; any other value counts as a rejection.
      const auditStatus = request.body.auditStatus === '1' ? 1 : 2
      const auditNote = request.body.auditNote ?? ''
      // The number of reports is kept with the decision, as statusOf compares it later; for a
      // review it is 0. The status of a review is read from the record, so the subject has to be
      // updated below as well, or it would still be waiting.
      decisions.set(audit.id, { auditStatus, auditNote, reportCount: audit.reports.length })
      // Who agrees with a report hides what was reported.
      if (audit.reports.length) audit.subject.accuseStatus = auditStatus === 1 ? 1 : 0
      else Object.assign(audit.subject, { auditStatus, auditNote })
      return {}
    },
  )
}
