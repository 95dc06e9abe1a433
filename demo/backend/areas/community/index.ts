/*
 * Registers the ask-bar handlers for feeds, single posts, writing, discussions, likes and reports,
 * once circle and personal have been given the same app and demo. The records are held by the
 * community object and changed in place, so a later request sees what an earlier one did. A
 * request usually goes from sessions.memberOf to oneOf, then past a check such as mine or managed,
 * and ends in a changed record or a view made for that member. Lists are filtered first, then cut
 * to the wanted part, and only then turned into views. Texts that are written or edited pass
 * through auditOf, whose 0 leaves them waiting for a review.
 */
import { randomUUID } from 'node:crypto'
import type { RankItem } from '@/api/home'
import type { AskKind, PostKind } from '@/api/community/records'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { eachAs, oneOf, only, pageOf, sliceOf, type ById, type Paged, type Sliced } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { createCommunity } from './community.ts'
import { circle } from './circle.ts'
import { personal } from './personal.ts'
import { said, type DemoPost, type DemoRemark } from './posts.ts'

const bar = '/api/v1/ask-bar'

/**
 * All values arrive as text: topics is a JSON array, topicIds a comma-separated list and shareType
 * a number in digits. fieldsOf turns them into what a post stores.
 */
type PostBody = Record<
  'id' | 'title' | 'content' | 'contentTxt' | 'topics' | 'topicIds' | 'img' | 'imgPath',
  string | undefined
> &
  Partial<
    Record<'videoId' | 'videoPath' | 'videoCoverPath' | 'shareObjectId' | 'shareType' | 'shareTitle', string>
  >

/** The word that sends a text to the review, whoever writes it. The rule ASK_AUDIT "1" sends all of them there. */
const reviewWord = '请审核'

/** The community: what people ask, write, share and discuss, with its topics, experts and managers. */
export const area: Area = (app, demo) => {
  const { of, rules, sessions } = demo
  const community = of(createCommunity)
  const { posts, remarks, likes, follows, reports, isRead } = community
  circle(app, demo)
  personal(app, demo)

  /* Feeds */

  type Row = DemoPost | DemoRemark
  // Takes the member first, so that the result can be handed straight to eachAs or map. The key
  // postId alone tells a remark from a post, so a post must never carry one.
  const entryFor =
    (member: DemoMember) =>
    (row: Row): object =>
      'postId' in row ? community.remarkEntry(member, row) : community.entry(member, row)
  /** Among the first is a discussion whose post has gone. */
  const withLeftOver = (rows: Row[]): Row[] => {
    // A remark without discussId is a discussion and not a reply. At most one is taken, and it
    // lands at index 3, or at the end when there are fewer than three rows. It is put in before
    // the feed is cut, so its place does not depend on the part that is asked for.
    const leftOver = remarks.filter((remark) => !remark.discussId && !community.postOf(remark)).slice(0, 1)
    return [...rows.slice(0, 3), ...leftOver, ...rows.slice(3)]
  }

  /** Everybody's posts, and now and then a discussion of one. */
  app.get<Sliced>(`${bar}/trend/scroll/recommend`, (request) => {
    const member = sessions.memberOf(request)
    // Authors also see their own posts that isRead turns down; others do not.
    const shown = posts.filter((post) => isRead(post) || post.authorId === member.id)
    const rows = shown.flatMap((post, at): Row[] => {
      // The index counts posts, not rows: the posts at 4, 15, 26 and so on are followed by their
      // first readable discussion. Without one, the post stands alone.
      const discussion = at % 11 === 4 ? community.discussionsOf(post).find(isRead) : undefined
      return discussion ? [post, discussion] : [post]
    })
    return eachAs(sliceOf(withLeftOver(rows), request.query), entryFor(member))
  })

  /** What comes from whom and from what a member follows, and their own. */
  app.get<Sliced>(`${bar}/trend/scroll/trends-mine`, (request) => {
    const member = sessions.memberOf(request)
    // These ids are of mixed kinds, as experts, topics and posts can all be followed. One set is
    // enough, because each post below is matched by its own id, its author and its topics.
    const followed = follows.filter(({ memberId }) => memberId === member.id).map((mark) => mark.businessId)
    // An expert is followed by the expert's id, but a post names its author by member id.
    // Following "expert-member-teacher" therefore has to add "member-teacher" to the wanted ids,
    // or that expert's posts would be missing.
    const experts = community.people.experts.filter(({ id }) => followed.includes(id))
    const wanted = new Set([...followed, ...experts.map(({ memberId }) => memberId)])
    const related = posts.filter(
      (post) =>
        post.authorId === member.id ||
        (isRead(post) && [post.id, post.authorId, ...post.topicIds].some((id) => wanted.has(id))),
    )
    // Only the items are passed on here, unlike in the other feeds, which return what eachAs makes
    // of the whole slice.
    const { items } = sliceOf(withLeftOver(related), request.query)
    return { items: items.map(entryFor(member)) }
  })

  app.get<Sliced & { Querystring: { topicId: string } }>(`${bar}/trend/trends-topic`, (request) => {
    const member = sessions.memberOf(request)
    const own = posts.filter((post) => isRead(post) && post.topicIds.includes(request.query.topicId))
    return eachAs(sliceOf(own, request.query), entryFor(member))
  })
  app.get<Sliced & { Querystring: { topicId: string } }>(`${bar}/question/topic-wait-discuss`, (request) => {
    const member = sessions.memberOf(request)
    // Open questions to be answered: a closed post has status 1 and drops out, and so does one for
    // which discussionsOf finds anything, whether or not isRead would accept it.
    const own = posts.filter(
      (post) =>
        isRead(post) &&
        !post.status &&
        post.topicIds.includes(request.query.topicId) &&
        !community.discussionsOf(post).length,
    )
    return eachAs(sliceOf(own, request.query), (post) => community.listed(member, post))
  })
  // Posts written through the routes below get a random UUID, which cannot start with "question-",
  // so this list is drawn only from posts whose ids were given in that form. It keeps the order of
  // the posts array.
  app.get<{ Querystring: { size: string } }>(`${bar}/question/home-hot`, (request): RankItem[] =>
    posts
      .filter((post) => post.id.startsWith('question-'))
      .slice(0, Number(request.query.size))
      .map(({ id, title }) => ({ id, title })),
  )

  /* A post */

  for (const path of ['question', 'question/new'])
    app.get<ById>(`${bar}/${path}/:id`, (request) => {
      const member = sessions.memberOf(request)
      // A post that isRead turns down still opens for its author and for those who manage it. For
      // others it is refused with 404, as if it did not exist.
      const post = oneOf(posts, request.params.id)
      if (!isRead(post) && post.authorId !== member.id && !community.manages(member, post))
        refuse(900005, 404)
      return community.seen(member, post)
    })
  app.put<ById>(`${bar}/question/access/:id`, (request) => {
    oneOf(posts, request.params.id).browseNum += 1
    return {}
  })
  app.get<{ Querystring: { title: string } }>(`${bar}/question/find-releated`, (request) => {
    const member = sessions.memberOf(request)
    // The title is matched as a plain, case-sensitive part of other titles, so an empty one
    // matches every readable question.
    const { title } = request.query
    const found = posts.filter((post) => post.type === 1 && isRead(post) && post.title.includes(title))
    // No match is answered with an empty object and not with an empty array, so the shape of the
    // answer differs between the two cases.
    if (!found.length) return {}
    return found.slice(0, 5).map((post) => only(community.seen(member, post), 'id', 'title', 'discussNum'))
  })

  /* Who closes, reopens or deletes something gets an answer; nothing is told of other changes. */

  /** Whether the author, or a manager of the topic, is the one who asks. */
  function mine(request: Parameters<typeof sessions.memberOf>[0], id: string, managersToo = true): DemoPost {
    const member = sessions.memberOf(request)
    const post = oneOf(posts, id)
    // With managersToo false only the author passes, which is how edit uses it. The callers change
    // the post right after this, so they count on refuse not returning.
    if (post.authorId !== member.id && !(managersToo && community.manages(member, post))) refuse(3, 403)
    return post
  }
  // Stricter than mine: having written the post is not enough here. Handlers for remarks call it
  // with the remark's postId, because rights over a remark come from its post.
  function managed(request: Parameters<typeof sessions.memberOf>[0], id: string): DemoPost {
    const post = oneOf(posts, id)
    if (!community.manages(sessions.memberOf(request), post)) refuse(3, 403)
    return post
  }

  app.put<ById>(`${bar}/question/close/:id`, (request) => {
    // Any status other than 0 makes write refuse new discussions and replies, and takes the post
    // off the list of those waiting for a discussion.
    mine(request, request.params.id).status = 1
    return { result: 1 }
  })
  app.put<ById>(`${bar}/question/active/:id`, (request) => {
    // The author may close a post, but only a manager can open it again.
    managed(request, request.params.id).status = 0
    return { result: 1 }
  })
  // Each pair yields one route for posts and one for discussions. The const assertions keep 1 and
  // 0 as literal types, where a plain array would widen them to number.
  for (const [path, essenceStatus] of [['essence', 1] as const, ['unessence', 0] as const]) {
    app.put<ById>(`${bar}/question/${path}/:id`, (request) => {
      managed(request, request.params.id).essenceStatus = essenceStatus
      return {}
    })
    app.put<ById>(`${bar}/discuss/${path}/:id`, (request) => {
      const remark = oneOf(remarks, request.params.id)
      // Called for its refusal alone; the post it returns is not needed.
      managed(request, remark.postId)
      remark.essenceStatus = essenceStatus
      return {}
    })
  }
  app.delete<ById>(`${bar}/question/:id`, (request) => {
    const post = mine(request, request.params.id)
    community.deletePost(post.id)
    return { result: 1 }
  })

  /* Writing */

  const auditOf = (request: Parameters<typeof sessions.memberOf>[0], text: string): 0 | 1 =>
    text.includes(reviewWord) || rules.textOf('ASK_AUDIT', request) === '1' ? 0 : 1

  // Serves both new posts and edits, so it matters whether a key is absent or undefined. Video and
  // share keys are left out when not sent, and an edit then keeps the stored ones. The key img is
  // present even when undefined, so an edit without a picture removes the old one.
  function fieldsOf(body: PostBody): Partial<DemoPost> {
    const {
      title,
      content = '',
      contentTxt: words = '',
      topics,
      topicIds,
      img,
      imgPath,
      shareType,
      ...rest
    } = body
    // The JSON form wins if it is there: [{"topicId":"topic-fire"}] gives ["topic-fire"].
    // Otherwise "topic-fire,topic-store" is split in two. The filter is needed because splitting
    // an empty text gives one empty id, which would count as a topic. Broken JSON throws.
    const chosen = topics
      ? (JSON.parse(topics) as { topicId: string }[]).map(({ topicId }) => topicId)
      : (topicIds ?? '').split(',').filter(Boolean)
    const { videoId, videoPath, videoCoverPath, shareObjectId, shareTitle } = rest
    // An empty videoId still counts as sent and overwrites the stored one, whereas an empty
    // shareObjectId is treated as absent.
    return {
      title: title ?? '',
      content,
      words,
      topicIds: chosen,
      img: imgPath || img || undefined,
      ...(videoId !== undefined && { videoId, videoPath, videoCoverPath }),
      ...(shareObjectId && { shareObjectId, shareTitle, shareType: Number(shareType) }),
      lastModifyTime: Date.now(),
    }
  }

  // The number is what the rest of the code goes by: find-releated looks for 1, and a member's own
  // articles are those with 2.
  const kinds: [path: string, type: PostKind][] = [
    ['question', 1],
    ['article', 2],
    ['share', 3],
  ]
  for (const [path, type] of kinds)
    app.post<{ Body: PostBody }>(`${bar}/question/${path}`, (request) => {
      const member = sessions.memberOf(request)
      const fields = fieldsOf(request.body)
      // Title and plain words are judged together, so the review word works in either of them.
      const auditStatus = auditOf(request, `${fields.title}${fields.words}`)
      // The order of the spreads matters. The values from said come first, then the defaults, and
      // fields last, so that the title, topics and texts that were sent replace the empty ones.
      const post: DemoPost = {
        ...said(''),
        id: randomUUID(),
        type,
        title: '',
        authorId: member.id,
        topicIds: [],
        auditStatus,
        status: 0,
        essenceStatus: 0,
        topStatus: false,
        accuseStatus: 0,
        praiseNum: 0,
        browseNum: 0,
        rewardCount: 0,
        createTime: Date.now(),
        lastModifyTime: Date.now(),
        ...fields,
      }
      // New posts go to the front, as the feeds show the array in its own order without sorting.
      posts.unshift(post)
      // Counts the experts who share at least one topic with the post; a post without topics gets
      // 0. Only a question is told this number.
      const experts = community.people.experts.filter((expert) =>
        expert.topicIds.some((id) => post.topicIds.includes(id)),
      )
      return type === 1 ? { auditStatus, intergerAnswer: experts.length } : { auditStatus }
    })

  // Each edit is judged anew and loses its old note. A post that had passed goes back to 0 if the
  // new text holds the review word, and a rejected one can pass without a manager.
  function edit(request: Parameters<typeof sessions.memberOf>[0], id: string, body: PostBody): object {
    const post = mine(request, id, false)
    const fields = fieldsOf(body)
    const auditStatus = auditOf(request, `${fields.title}${fields.words}`)
    Object.assign(post, fields, { auditStatus, auditNote: undefined })
    return { auditStatus }
  }
  for (const path of ['update-question-app', 'update-article-app'])
    app.post<{ Body: PostBody }>(`${bar}/question/${path}`, (request) =>
      edit(request, request.body.id ?? '', request.body),
    )
  app.put<ById & { Body: PostBody }>(`${bar}/question/update-share/:id`, (request) => {
    const post = oneOf(posts, request.params.id)
    // The plain words are taken from the content by dropping its tags, "<p>Hello</p>" becoming
    // "Hello", because auditOf looks at the words and not at the content. A missing content stays
    // undefined, and fieldsOf makes it an empty text.
    return edit(request, post.id, {
      ...request.body,
      contentTxt: request.body.content?.replace(/<[^>]+>/g, ''),
    })
  })

  /* Discussions and replies */

  app.get<Paged & { Querystring: { questionId: string } }>(`${bar}/discuss`, (request) => {
    const member = sessions.memberOf(request)
    const post = oneOf(posts, request.query.questionId)
    // Pinned discussions come first, and within each group the newest: one pinned yesterday stands
    // before an unpinned one of today. Members also see their own that still wait. The filter
    // makes a new array, so the sort leaves the stored order alone.
    const shown = community
      .discussionsOf(post)
      .filter((remark) => isRead(remark) || remark.authorId === member.id)
      .sort((a, b) => Number(b.topStatus) - Number(a.topStatus) || b.createTime - a.createTime)
    return eachAs(pageOf(shown, request.query), (remark) => community.seenRemark(member, remark))
  })
  app.get<Sliced & { Querystring: { discussId: string } }>(`${bar}/discuss/reply`, (request) => {
    const member = sessions.memberOf(request)
    const remark = oneOf(remarks, request.query.discussId)
    const shown = community.repliesTo(remark).filter((reply) => isRead(reply) || reply.authorId === member.id)
    return eachAs(sliceOf(shown, request.query), (reply) => community.seenRemark(member, reply))
  })
  app.get<ById>(`${bar}/discuss/:id`, (request) =>
    community.seenRemark(sessions.memberOf(request), oneOf(remarks, request.params.id)),
  )

  // The plain text is called contentText here, but contentTxt in posts and when a discussion is
  // updated.
  type Words = { content?: string; contentText?: string; img?: string }
  // Writes both discussions and replies; only place tells them apart, as a reply has a discussId.
  // The check for a closed post comes before anything is stored or mentioned.
  function write(
    request: Parameters<typeof sessions.memberOf>[0],
    { content, contentText = '', img }: Words,
    place: Pick<DemoRemark, 'postId' | 'discussId' | 'toMemberId'>,
  ): object {
    const member = sessions.memberOf(request)
    const post = oneOf(posts, place.postId)
    // Closed: nobody discusses it any more.
    if (post.status) refuse(3)
    // The values that said makes from the plain text come first, and a content that is not empty
    // then replaces the one among them.
    const remark: DemoRemark = {
      ...place,
      ...said(contentText),
      ...(content && { content }),
      id: randomUUID(),
      authorId: member.id,
      img,
      auditStatus: auditOf(request, contentText),
      essenceStatus: 0,
      topStatus: false,
      accuseStatus: 0,
      praiseNum: 0,
      createTime: Date.now(),
      lastModifyTime: Date.now(),
    }
    remarks.push(remark)
    const code = place.discussId ? 'bar_discuss_reply' : 'bar_question_reply'
    community.mention(place.toMemberId, member, post, { code, textContent: remark.content })
    return only(remark, 'id', 'auditStatus')
  }
  app.post<{ Body: Words & { questionId: string } }>(`${bar}/discuss`, (request) => {
    const post = oneOf(posts, request.body.questionId)
    return write(request, request.body, { postId: post.id, toMemberId: post.authorId })
  })
  app.post<{ Body: Words & { discussId: string } }>(`${bar}/discuss/reply`, (request) => {
    // Either the discussion itself is answered, or one of its replies.
    const answered = oneOf(remarks, request.body.discussId)
    // Replies stay one level deep. If reply R under discussion D is answered, the new reply gets
    // the discussId of D, but toMemberId is the author of R. If D itself is answered, it has no
    // discussId and its own id is used.
    return write(request, request.body, {
      postId: answered.postId,
      discussId: answered.discussId ?? answered.id,
      toMemberId: answered.authorId,
    })
  })
  app.post<{ Body: { id: string; content: string; contentTxt: string } }>(
    `${bar}/discuss/update-discuss-app`,
    (request) => {
      const { id, content, contentTxt: words } = request.body
      const remark = oneOf(remarks, id)
      // Only the author may change the words; a manager can pin or delete a remark, but not
      // rewrite it.
      if (remark.authorId !== sessions.memberOf(request).id) refuse(3, 403)
      const auditStatus = auditOf(request, words)
      Object.assign(remark, { content, words, auditStatus, auditNote: undefined, lastModifyTime: Date.now() })
      return { auditStatus }
    },
  )
  for (const [path, topStatus] of [['top', true] as const, ['untop', false] as const])
    app.put<ById>(`${bar}/discuss/${path}/:id`, (request) => {
      const remark = oneOf(remarks, request.params.id)
      managed(request, remark.postId)
      remark.topStatus = topStatus
      return {}
    })
  app.delete<ById>(`${bar}/discuss/:id`, (request) => {
    const member = sessions.memberOf(request)
    const remark = oneOf(remarks, request.params.id)
    // Authors delete their own remarks freely; anybody else has to manage the post, or managed
    // refuses.
    if (remark.authorId !== member.id) managed(request, remark.postId)
    community.deleteRemark(remark.id)
    return { result: 1 }
  })

  /* Likes and reports */

  app.post<{ Body: { objectId: string; objectType: string } }>(`${bar}/praise`, (request) => {
    const member = sessions.memberOf(request)
    const { objectId, objectType } = request.body
    // One search covers both lists, so an id must be unique across posts and remarks.
    const liked = oneOf([...posts, ...remarks], objectId)
    // For a liked post this is the very same object, so the comparison by identity below tells the
    // two kinds apart.
    const post = 'postId' in liked ? oneOf(posts, liked.postId) : liked
    const code = post === liked ? 'bar_question_praise' : 'bar_discuss_parise'
    community.mention(liked.authorId, member, post, { code })
    return community.addMark(likes, member, objectId, Number(objectType))
  })
  app.delete<ById>(`${bar}/praise/:id`, (request) => {
    community.removeMark(likes, sessions.memberOf(request), request.params.id)
    return {}
  })

  app.post<{ Body: { businessId: string; businessType: string; type: string; accuseNote?: string } }>(
    `${bar}/accuse`,
    (request) => {
      const { id: memberId } = sessions.memberOf(request)
      const { businessId, businessType, type, accuseNote = '' } = request.body
      // The result is dropped, as the call only makes sure that the reported thing is there.
      oneOf([...posts, ...remarks], businessId)
      // A member can report the same thing once. This keeps the number of reports equal to the
      // number of members who complain, and that number decides whether a manager's decision still
      // holds.
      if (reports.some((report) => report.memberId === memberId && report.businessId === businessId))
        refuse(3)
      const kind = Number(businessType) as AskKind
      const report = { businessId, businessType: kind, type, accuseNote, memberId, createTime: Date.now() }
      reports.push({ id: randomUUID(), ...report })
      return {}
    },
  )
}
