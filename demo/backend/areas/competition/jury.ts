/*
 * Serves the requests with which members judge the works of others and follow up their own. The
 * routes share the works, competitions, scores and sign-ups that come from `of`, plus a list of
 * filled score tables kept in memory here. A plain score goes into `scores` through mark-score and
 * shows again in the judges' list. A table goes through scoreSubmit into `filled`, editTableInfo
 * reads it back together with its id, and a PUT with that id overwrites the answers. Whose works
 * and answers are meant is decided by `sessions.memberOf`.
 */
import type { JudgedWork, TableAnswerRecord, TableTotal } from '@/api/competition/jury'
import type { OwnCompetition, OwnStage, OwnWork } from '@/api/competition/own'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { eachAs, oneOf, only, pageOf, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { createCompetitions } from './competitions.ts'
import { createJuryScores, createSignUps, scoreBy, timeIsOver } from './scores.ts'
import { scoreTables } from './scoreTables.ts'
import { latestEntry, type DemoWork } from './works.ts'

const judges = '/api/v1/profile/judges'

type FilledTable = {
  id: string
  memberId: string
  tableId: string
  worksId: string
  answers: TableAnswerRecord[]
}

type OfTable = { Querystring: { researchId: string; businessId: string } }
type TableForm = {
  Body: { researchQuestionaryId: string; businessId: string; researchAnswerRecords: string }
}

/** What judges and participants find in their own place. Everybody judges what others have handed in. */
export const juryArea: Area = (app, { of, sessions }) => {
  const { competitions, works, competitionOf, stageOf } = of(createCompetitions)
  const scores = of(createJuryScores)
  const signUpsOf = of(createSignUps)

  /* Judging */

  const scoreOf = (member: DemoMember, work: DemoWork): number | null =>
    scoreBy(member, scores, latestEntry(work)) ?? null

  // A work counts once its latest entry has review 1 and that entry's stage has a `scoreLimit`. An
  // empty `name` matches everything, since a text includes the empty string. An empty `isScored`
  // keeps all; '0' keeps works where `scoreOf` gives null, another value keeps the scored ones, a
  // score of 0 among them.
  app.get<Paged & { Querystring: { name: string; isScored: string } }>(`${judges}/judgesList`, (request) => {
    const { name, isScored } = request.query
    const member = sessions.memberOf(request)
    const found = works
      .filter((work) => work.author.id !== member.id && latestEntry(work).review === 1)
      .filter((work) => stageOf(work, latestEntry(work)).scoreLimit)
      .filter((work) => [work.name, competitionOf(work).name].some((text) => text.includes(name)))
      .filter((work) => !isScored || (scoreOf(member, work) === null) === (isScored === '0'))
    return eachAs(pageOf(found, request.query), (work): Omit<JudgedWork, 'id'> => ({
      worksInfo: { id: work.id, name: work.name },
      worksJury: { score: scoreOf(member, work) },
      member: { fullName: work.author.fullName },
      competitionInfo: { name: competitionOf(work).name },
    }))
  })

  app.get<{ Querystring: { processWorksId: string; score: string } }>(
    '/api/v1/microclass/works-jury/mark-score',
    (request) => {
      const { processWorksId, score } = request.query
      const { id: memberId } = sessions.memberOf(request)
      // The id is that of an entry, not of a work, and is compared with the latest entry alone: an
      // earlier entry's id ends in the 404 just as an unknown one does.
      const work = works.find((each) => latestEntry(each).id === processWorksId) ?? refuse(900005, 404)
      if (!stageOf(work, latestEntry(work)).scoreLimit) refuse(timeIsOver)
      const known = scores.find(
        (each) => each.memberId === memberId && each.processWorksId === processWorksId,
      )
      // One record per member and entry: judging with 7 and later with 9 leaves a single record
      // holding 9, which `scoreOf` then reads from the same list.
      if (known) known.score = Number(score)
      else scores.push({ memberId, processWorksId, score: Number(score) })
      return { processWorksId, score: Number(score) }
    },
  )

  /* Score tables */

  const filled: FilledTable[] = []
  // Answers scored 5, 3 and 4 give 12; starting from 0 lets a table without answers total 0
  // instead of throwing.
  const totalOf = ({ answers }: FilledTable): TableTotal => ({
    score: answers.reduce((sum, { score }) => sum + score, 0),
  })

  app.get<{ Querystring: { researchQuestionaryId: string } }>(`${judges}/scoreTableInfo`, (request) => ({
    researchQuestionary: only(oneOf(scoreTables, request.query.researchQuestionaryId), 'dimensions'),
  }))
  app.get<OfTable>(`${judges}/submitFirst`, () => ({}))
  app.get<OfTable>(`${judges}/editTableInfo`, (request) => {
    const { researchId, businessId } = request.query
    const { id: memberId } = sessions.memberOf(request)
    const record =
      filled.find(
        (each) => each.memberId === memberId && each.tableId === researchId && each.worksId === businessId,
      ) ?? refuse(900005, 404)
    // Lays the member's answer over a copy of a question or sub-question, so the shared score
    // table stays unchanged. Without an answer, spreading undefined adds no keys.
    const withAnswer = <Place extends { id: string }>(place: Place): object => {
      const given = record.answers.find(({ questionId }) => questionId === place.id)
      return { ...place, ...(given && { choose: given.answer, score: given.score }) }
    }
    // A group without questions gets an empty list. `subs` must follow `withAnswer(question)`, as
    // that spread carries the unanswered `subs` along and the later key replaces them.
    const dimensions = oneOf(scoreTables, researchId).dimensions.map(({ questions = [], ...group }) => ({
      ...group,
      questions: questions.map((question) => ({
        ...withAnswer(question),
        ...(question.subs && { subs: question.subs.map(withAnswer) }),
      })),
    }))
    return { id: record.id, researchQuestionary: { dimensions } }
  })
  app.post<TableForm>(`${judges}/scoreSubmit`, (request) => {
    const { researchQuestionaryId: tableId, businessId: worksId, researchAnswerRecords } = request.body
    // Parsing happens while the record is built, so text that isn't JSON throws before anything is
    // kept. Ids start at filled-1 and stay distinct because nothing is taken out of `filled`.
    const record = {
      id: `filled-${filled.length + 1}`,
      memberId: sessions.memberOf(request).id,
      tableId,
      worksId,
      answers: JSON.parse(researchAnswerRecords) as TableAnswerRecord[],
    }
    filled.push(record)
    return totalOf(record)
  })
  app.put<TableForm & { Params: { id: string } }>(`${judges}/scoreSubmit/:id`, (request) => {
    const record = oneOf(filled, request.params.id)
    // Has to stand before the assignment: the lookup goes by id alone, whoever filled in the
    // table.
    if (record.memberId !== sessions.memberOf(request).id) refuse(80100, 403)
    // Replaces the old answers as a whole; table and work stay those of the first submission,
    // whatever the body names.
    record.answers = JSON.parse(request.body.researchAnswerRecords) as TableAnswerRecord[]
    return totalOf(record)
  })

  /* What members have handed in */

  const ownWorks = (member: DemoMember): DemoWork[] => works.filter(({ author }) => author.id === member.id)

  /** By the code that the list is narrowed with: 4 prized, 3 competing, 1 waiting for its review, 2 refused. */
  function stateOf(work: DemoWork): string {
    const { review, competitionPrize } = latestEntry(work)
    // A review of 0 or none at all counts as waiting. The empty result, for other reviews and for
    // finished competitions without a prize, equals no status that can be asked for, so such works
    // turn up only in the unfiltered list.
    if (review !== 1) return review === 2 ? '2' : review ? '' : '1'
    return competitionOf(work).isFinish ? (competitionPrize ? '4' : '') : '3'
  }

  app.get<Paged & { Querystring: { name: string; status: string } }>(`${judges}/worksList`, (request) => {
    const { name, status } = request.query
    const found = ownWorks(sessions.memberOf(request))
      .filter((work) => [work.name, competitionOf(work).name].some((text) => text.includes(name)))
      .filter((work) => !status || stateOf(work) === status)
    return eachAs(pageOf(found, request.query), (work): OwnWork => {
      const entry = latestEntry(work)
      return {
        ...only(work, 'id', 'name', 'coverPath'),
        processWorks: only(entry, 'review', 'result', 'createTime', 'note'),
        competitionInfo: only(competitionOf(work), 'name', 'isFinish'),
        competitionProcess: only(stageOf(work, entry), 'name', 'isLast', 'isFinish'),
        competitionPrize: entry.competitionPrize && only(entry.competitionPrize, 'id', 'name'),
      }
    })
  })

  app.get<{ Querystring: { status: string } }>(`${judges}/personalCenter`, (request): OwnCompetition[] => {
    const member = sessions.memberOf(request)
    const own = ownWorks(member)
    // An accepted sign-up or a work handed in is enough to be listed. Status '3' then keeps
    // finished competitions, another non-empty status the running ones.
    return competitions
      .filter(
        ({ id }) =>
          signUpsOf(member).get(id)?.reviewStatus === 1 || own.some((work) => work.competitionId === id),
      )
      .filter(({ isFinish }) => !request.query.status || (request.query.status === '3') === !!isFinish)
      .map(({ id, name, coverPath, holdName, competitionBegin, competitionEnd, isFinish }) => {
        const entered = own.filter((work) => work.competitionId === id)
        const hasWon = entered.some((work) => latestEntry(work).competitionPrize)
        // Finished gives 5 with a prize, 4 with works but no prize, 3 without works; running gives
        // 2 with works and 1 without. One prize among several works is enough for 5.
        const status = isFinish ? (hasWon ? 5 : entered.length ? 4 : 3) : entered.length ? 2 : 1
        const times = { competitionBegin, competitionEnd }
        return { id, name, coverPath, holdName, ...times, isFinish, competitionRegist: { status } }
      })
  })

  app.get<{ Querystring: { competitionId: string } }>(`${judges}/matchWorks`, (request): OwnStage[] => {
    const competition = oneOf(competitions, request.query.competitionId)
    const own = ownWorks(sessions.memberOf(request)).filter(
      ({ competitionId }) => competitionId === competition.id,
    )
    // Goes through the stages and not by latest entry: a work with entries in two stages is listed
    // under both, and a stage without own entries stays, with an empty list.
    return competition.competitionProcesses.map((stage) => ({
      ...only(stage, 'name', 'status', 'isLast', 'isFinish', 'resultPublish'),
      ...only(stage, 'worksCommitBegin', 'worksCommitEnd', 'worksJuryBegin', 'worksJuryEnd'),
      processWorksList: own.flatMap(({ id, name, typeId, browseTotal, praiseTotal, entries }) =>
        entries
          .filter(({ stageId }) => stageId === stage.id)
          .map((entry) => ({
            ...only(entry, 'review', 'result', 'totalScore'),
            worksInfo: { id, name, browseTotal, praiseTotal },
            competitionType: only(oneOf(competition.competitionTypes, typeId), 'name'),
            competitionPrize: entry.competitionPrize && only(entry.competitionPrize, 'id', 'name'),
          })),
      ),
    }))
  })
}
