/*
 * Serves the competitions and their works to the app: lists, details, sign-ups, likes, scores from
 * colleagues and the drawings. Competitions, works and scores live in memory and are changed in
 * place, so a view, a like or a score shows in whatever is read next. Sign-ups and likes are kept
 * for each member, who is found through the session of the request. Which works the lists show is
 * settled when the area is set up, by the review of each work's latest entry. Answers are built
 * from named fields, which keeps what only the server needs out of them.
 */
import type {
  Competition,
  CompetitionBanner,
  CompetitionDetail,
  Review,
} from '@/api/competition/competitions'
import type { Work, WorkDetail, WorkStage } from '@/api/competition/works'
import { bannerPath } from '../../banners.ts'
import type { Area } from '../../index.ts'
import { eachAs, itemsOf, oneOf, only, pageOf, type ById, type Paged } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { createCompetitions, progressOf } from './competitions.ts'
import { juryArea } from './jury.ts'
import { drawOfCompetition, drawScene } from './pictures.ts'
import { createAudienceScores, createJuryScores, createSignUps, scoreBy, timeIsOver } from './scores.ts'
import { latestEntry, type DemoWork } from './works.ts'
import { scenesOfWorks } from './workStories.ts'

const root = '/api/v1/microclass'
const judges = '/api/v1/profile/judges'

/**
 * Everything arrives as text and may be missing, even the number of the sort order.
 */
type WorksQuery = Paged & {
  Querystring: {
    competitionId?: string
    processId?: string
    topicId?: string
    sort?: string
    isRecommended?: string
  }
}
type OfCompetition = { Querystring: { competitionId: string } }

/**
 * A field of a competition reaches its detail only if it is named here. The stages and the
 * member's sign-up are added by the route, as both need more than copying.
 */
const detailFields = [
  ...(['id', 'name', 'backgroundPath', 'holdName', 'scjoinMemberCount', 'isFinish', 'content'] as const),
  ...(['requireRegist', 'registBegin', 'registEnd', 'uploadWorksLimit'] as const),
  ...(['competitionTypes', 'competitionCourses', 'competitionPrizes'] as const),
] as const
/**
 * The judging rules are not among these; they come with a work, for the stage that it has reached.
 */
const stageFields = [
  ...(['id', 'name', 'status'] as const),
  ...(['startTime', 'worksCommitBegin', 'worksCommitEnd', 'resultPublish'] as const),
] as const
/** How the works of a stage are judged, and how it went. */
const ruleFields = ['juryType', 'scoreTableId', 'jurySys', 'scoreLimit', 'requireAudience'] as const
const outcomeFields = ['name', 'status', 'isLast', 'isFinish', 'startTime', 'resultPublish'] as const

/** Competitions as everybody sees them: their works, and what colleagues say to these. */
export const area: Area = (app, demo) => {
  const { commands, company, of, sessions } = demo
  const { competitions, works, competitionOf, stageOf } = of(createCompetitions)
  juryArea(app, demo)

  /* Competitions */

  const signUpsOf = of(createSignUps)

  // Without a name, the empty text is part of every name, so all are found. Competitions that
  // refuse their detail are listed, too: contest-uniforms appears here and says no only when it is
  // opened.
  app.get<Paged & { Querystring: { name?: string } }>(`${root}/competition/front`, (request) => {
    const { name = '' } = request.query
    const found = competitions.filter((competition) => competition.name.includes(name))
    return eachAs(pageOf(found, request.query), (competition): Competition => {
      const { id, coverPath, holdName, scjoinMemberCount, browseTotal } = competition
      const { competitionBegin, competitionEnd } = competition
      return {
        id,
        name: competition.name,
        coverPath,
        holdName,
        currentStatus: progressOf(competition),
        scjoinMemberCount,
        browseTotal,
        competitionBegin,
        competitionEnd,
      }
    })
  })
  app.get(`${root}/competition-banner/find`, (): CompetitionBanner[] => [
    {
      id: 'banner-window',
      picturePath: bannerPath('contest', false),
      url: '/microclass/detail/contest-window',
    },
    {
      id: 'banner-photos',
      picturePath: 'app/competitions/works-umbrellas.svg',
      url: '/microclass/detail/contest-photos',
    },
    {
      id: 'banner-course',
      picturePath: 'app/competitions/works-cold-call.svg',
      url: '/study/course/detail/customer-talk',
    },
    {
      id: 'banner-tool',
      picturePath: 'app/competitions/works-library.svg',
      url: '/microclass/upload-tool',
    },
  ])
  app.get<ById>(`${root}/competition/detail/:id`, (request): CompetitionDetail => {
    const competition = oneOf(competitions, request.params.id)
    const { refusedWith } = competition
    const member = sessions.memberOf(request)
    // Of the two refusals, only 80100 gives way to a role. A competition withdrawn with 900005
    // stays closed to supervisors as well.
    const mayLeadersSee = refusedWith === 80100 && member.roles.includes('supervisor')
    if (refusedWith && !mayLeadersSee) refuse(refusedWith, 403)
    // Counted only after the refusal, so an attempt that was turned away is no view.
    competition.browseTotal += 1
    return {
      ...only(competition, ...detailFields),
      competitionProcesses: competition.competitionProcesses.map((stage) => only(stage, ...stageFields)),
      competitionRegist: signUpsOf(member).get(competition.id),
    }
  })

  app.post<{ Body: { competitionId: string } }>(`${root}/competition-regist`, (request) => {
    const competition = oneOf(competitions, request.body.competitionId)
    // A competition without times for signing up gets 0 for both. Its end then lies before now, so
    // signing up is refused, as for contest-stories.
    const { registBegin = 0, registEnd = 0 } = competition
    if (registBegin > Date.now() || registEnd < Date.now()) refuse(3)
    const signUps = signUpsOf(sessions.memberOf(request))
    // Another window may still offer it: what waits or is accepted stays.
    const known = signUps.get(competition.id)
    // 0 waits, 1 is accepted, 2 is refused and 3 is withdrawn. The last two may try again, and the
    // new record replaces the old one together with its note.
    if (!known || known.reviewStatus > 1) signUps.set(competition.id, { reviewStatus: 0 })
    return {}
  })
  app.get<OfCompetition>(`${root}/competition-regist/cancel`, (request) => {
    const competition = oneOf(competitions, request.query.competitionId)
    const signUp = signUpsOf(sessions.memberOf(request)).get(competition.id)
    // Only what waits or is accepted can be withdrawn; no sign-up at all, a refused one and one
    // already withdrawn all end here.
    if (!signUp || signUp.reviewStatus > 1) refuse(3)
    // Only accepted members were added to the count, so only they are taken off again. This has to
    // be checked before the next line overwrites the status.
    if (signUp!.reviewStatus === 1) competition.scjoinMemberCount -= 1
    signUp!.reviewStatus = 3
    return {}
  })
  commands.set('reviewSignUp', {
    says: 'Decide about a sign-up for a competition: 1 accepted, 2 refused',
    asks: { account: 'learner', competitionId: 'contest-window', reviewStatus: '1', reviewNote: '' },
    // The values come as text: the status is made a number for the record, but compared as text
    // below.
    does: ({ account = '', competitionId = '', reviewStatus, reviewNote }) => {
      const signUps = signUpsOf(company.findMember(account)!)
      signUps.set(competitionId, { reviewStatus: Number(reviewStatus) as Review, reviewNote })
      // The count grows on acceptance, not when somebody signs up, which is what the cancelling
      // route relies on.
      if (reviewStatus === '1') oneOf(competitions, competitionId).scjoinMemberCount += 1
    },
  })

  /* Works */

  const shown = works.filter((work) => latestEntry(work).review === 1)

  // What lists and detail have in common. Of the author, only the name goes out. The prize is left
  // to rowOf, because the detail does not carry it here.
  const workOf = (work: DemoWork): Omit<Work, 'competitionPrize'> => ({
    ...only(work, 'id', 'name', 'coverPath', 'browseTotal', 'praiseTotal'),
    member: only(work.author, 'fullName'),
    competitionInfo: only(competitionOf(work), 'name', 'isFinish'),
  })
  // The prize is that of the latest entry: one won in an earlier stage does not show in a list.
  const rowOf = (work: DemoWork): Work => {
    const { competitionPrize } = latestEntry(work)
    return { ...workOf(work), competitionPrize: competitionPrize && only(competitionPrize, 'name') }
  }

  // The place is the number that the app sends as sort: 0 for the newest, 1 for the most seen, 2
  // for the most liked. A new order belongs at the end, or the numbers in use change their
  // meaning.
  const orders: ((one: DemoWork, other: DemoWork) => number)[] = [
    (one, other) => other.createTime - one.createTime,
    (one, other) => other.browseTotal - one.browseTotal,
    (one, other) => other.praiseTotal - one.praiseTotal,
  ]
  app.get<WorksQuery>(`${root}/works-front/front/find`, (request) => {
    // The topicId is compared with the type of a work, and processId with any stage that the work
    // has been in, not just its latest. A filter that is missing lets every work through.
    const { competitionId, processId, topicId, sort = '0', isRecommended } = request.query
    // The filters return a new array, so sorting it leaves the order of the shared list alone.
    const found = shown
      .filter((work) => !competitionId || work.competitionId === competitionId)
      .filter(({ entries }) => !processId || entries.some(({ stageId }) => stageId === processId))
      .filter(({ typeId }) => !topicId || typeId === topicId)
      .filter((work) => !isRecommended || work.isRecommended)
      .sort(orders[Number(sort)])
    return eachAs(pageOf(found, request.query), rowOf)
  })
  app.get<OfCompetition>(`${root}/works-front/prize-works`, (request) =>
    shown
      .filter(({ competitionId }) => competitionId === request.query.competitionId)
      .filter((work) => latestEntry(work).competitionPrize)
      .map(rowOf),
  )

  /** Some messages name the work itself. */
  app.get<{ Querystring: { processWorksId: string } }>(`${root}/works/getWorksId`, (request) => {
    const { processWorksId } = request.query
    // Searches all works, not only those shown, and takes the id of a work or of any of its
    // entries. A message about a work that has not passed its review can therefore be opened, too.
    const work = works.find(({ id, entries }) =>
      [id, ...entries.map((entry) => entry.id)].includes(processWorksId),
    )
    return { worksId: work?.id ?? refuse(900005, 404) }
  })
  app.get<{ Querystring: { worksId: string } }>(`${root}/works/getProcessIds`, (request) =>
    oneOf(works, request.query.worksId).entries.map(({ id }) => id),
  )

  // Remembers who liked what, only to tell members whether they did. The number of likes is kept
  // on the work itself, so a like has to change both.
  const likes = perMember(() => new Set<string>())
  const audienceScores = of(createAudienceScores)
  const juryScores = of(createJuryScores)

  app.get<ById>(`${judges}/worksDeatil/:id`, (request): WorkDetail => {
    const member = sessions.memberOf(request)
    const work = oneOf(works, request.params.id)
    // Raised before the answer is put together, so the number sent includes this view.
    work.browseTotal += 1
    const { author, typeId } = work
    // The rules, the scores and the id under processWorks all belong to this one entry. That id is
    // what the app hands back when a colleague scores the work.
    const entry = latestEntry(work)
    // Undefined means that this member has not scored yet. The check below asks for just that,
    // since a score of 0 is a score as well.
    const given = scoreBy(member, audienceScores, entry)
    return {
      ...workOf(work),
      ...only(work, 'description', 'createTime', 'fileId', 'fileType', 'filename'),
      haveClick: likes(member).has(work.id) ? 1 : 0,
      isMy: author.id === member.id ? 1 : 0,
      memberScoreRecord: given === undefined ? undefined : { score: given },
      organization: only(author.organization, 'name'),
      competitionType: competitionOf(work).competitionTypes.find(({ id }) => id === typeId),
      competitionProcess: only(stageOf(work, entry), 'id', ...ruleFields),
      processWorks: only(entry, 'id', 'audienceScore'),
      worksJury: { score: scoreBy(member, juryScores, entry) },
    }
  })
  app.get<ById>(`${judges}/worksProgress/:id`, (request): WorkStage[] => {
    const work = oneOf(works, request.params.id)
    // One row for each stage that the work has entered, in the order of its entries; stages it
    // never reached do not appear.
    return work.entries.map((entry) => ({
      competitionProcess: only(stageOf(work, entry), ...outcomeFields),
      result: entry.result,
      totalScore: entry.totalScore,
      competitionPrize: entry.competitionPrize && only(entry.competitionPrize, 'id', 'name'),
    }))
  })
  app.get<Paged & { Querystring: { processId: string; typeId: string; worksId: string } }>(
    `${judges}/relevantWork`,
    (request) => {
      const { processId, typeId, worksId } = request.query
      // Compares the latest stage only, so a work that has moved on is no longer related to those
      // left behind. The id of a type contains that of its competition, which keeps works of other
      // competitions out.
      const related = shown.filter(
        (work) => work.id !== worksId && work.typeId === typeId && latestEntry(work).stageId === processId,
      )
      return eachAs(itemsOf(related, request.query), (work) => ({
        ...only(work, 'id', 'name', 'coverPath'),
        member: only(work.author, 'fullName'),
      }))
    },
  )
  app.put<ById>(`${judges}/worksZan/:id`, (request) => {
    const work = oneOf(works, request.params.id)
    work.praiseTotal += 1
    likes(sessions.memberOf(request)).add(work.id)
    return {}
  })

  /** Twenty colleagues are taken to have scored each work before the demo begins. */
  const earlierVoters = 20
  app.get<{ Querystring: { processWorksId: string; score: string } }>(
    `${root}/works/member-mark-score`,
    (request) => {
      const { processWorksId, score } = request.query
      const member = sessions.memberOf(request)
      // The app names the entry, not the work, so the work is found through its entries first; it
      // is needed for the author and the stage.
      const work =
        works.find(({ entries }) => entries.some(({ id }) => id === processWorksId)) ?? refuse(900005)
      const entry = oneOf(work.entries, processWorksId)
      // stage() sets scoreLimit to 1 only while a stage is running. With 0 there, no score is
      // taken any more.
      const isOver = !stageOf(work, entry).scoreLimit
      if (isOver) refuse(timeIsOver)
      // Nobody scores their own work, and nobody scores the same entry twice.
      if (work.author.id === member.id || scoreBy(member, audienceScores, entry) !== undefined) refuse(3)
      // Has to be counted before the new score is added below; otherwise the newcomer would weigh
      // twice in the average.
      const voters =
        earlierVoters + audienceScores.filter((given) => given.processWorksId === processWorksId).length
      // Scores are kept in hundredths: 8.5 is stored as 850.
      audienceScores.push({ memberId: member.id, processWorksId, score: Number(score) * 100 })
      // The old average stands for all earlier voters, and the new score is one more. With 800
      // from twenty voters and a new 9, this gives (800 × 20 + 900) / 21, rounded to 805. The next
      // vote starts from the rounded value.
      entry.audienceScore = Math.round(
        ((entry.audienceScore ?? 0) * voters + Number(score) * 100) / (voters + 1),
      )
      return { memberAvgScore: entry.audienceScore }
    },
  )

  app.get<{ Params: { file: string } }>('/app/competitions/:file', (request, reply) => {
    const name = request.params.file.replace('.svg', '')
    const scene = scenesOfWorks.get(name)
    // The scenes of works come first: a competition's drawing is looked for only if no work has
    // one of that name. If neither knows it, the answer is 404.
    const drawing = scene ? drawScene(...scene) : drawOfCompetition(name)
    return reply.type('image/svg+xml').send(drawing ?? refuse(900005, 404))
  })
}
