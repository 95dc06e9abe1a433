/*
 * Serves the votes of a class from memory, both to members who cast ballots and to teachers who
 * manage the votes. Each classroom gets its list of votes the first time it is asked for, and
 * later requests read and change that same list. Handlers reach a vote through the classrooms of
 * the member asking, then shape it for the reader: without questions for lists, without counts for
 * answering, with shares for results. Submitting a ballot updates the counts that the results are
 * worked out from.
 */
import { randomUUID } from 'node:crypto'
import { classPaths } from '@/api/class/paths'
import type { ClassVote, VoteAnswer, VoteOption, VoteQuestion, VoteRecord } from '@/api/class/votes'
import type { Area } from '../../index.ts'
import { pageOf, type ById, type Paged } from '../../lists.ts'
import { refuse } from '../../refusal.ts'
import { day } from '../../time.ts'
import { createClassrooms, type Classroom } from './classrooms.ts'
import { at, path } from './routes.ts'

/**
 * The stored form of a vote. Questions must have an id because answers are matched to them by it,
 * and ballots is keyed by member id, which holds each member to one ballot.
 */
type DemoVote = ClassVote & {
  questions: (VoteQuestion & { id: string })[]
  /** By member. */
  ballots: Map<string, { id: string; answers: VoteAnswer[] }>
}
type VoteBody = { Body: { name: string; endTime: string; businessId: string; dimensions: string } }

/** Classes vote: some votes are there from the beginning, and teachers start others. */
export const area: Area = (app, { of, sessions }) => {
  const rooms = of(createClassrooms)
  // Keyed by the classroom object and not by its id, so votes last only as long as the same object
  // is handed out for a room.
  const urns = new WeakMap<Classroom, DemoVote[]>()

  // An option's name is its position, counted from 0, and that number is what a ballot sends back.
  // One allowed choice gives type 1, more than one gives type 2.
  const question = (
    id: string,
    content: string,
    maxChoice: number,
    ...texts: string[]
  ): DemoVote['questions'][number] => ({
    id,
    content,
    type: maxChoice === 1 ? 1 : 2,
    maxChoice,
    questionAttrs: texts.map((value, name): VoteOption => ({ name, value, type: 1 })),
  })
  // Returns the stored array itself, not a copy: creating a vote relies on this when it puts the
  // new one in front. Rooms that are not isOurs start with an empty list.
  function votesOf(room: Classroom): DemoVote[] {
    const known = urns.get(room)
    if (known) return known
    const vote = (id: string, name: string, status: ClassVote['status'], ends: number): DemoVote => {
      const questions = [
        question(`${id}-1`, '结业晚餐去哪里？', 1, '本帮菜', '火锅', '<b>自助烧烤</b>（户外）'),
        question(`${id}-2`, '哪些话题值得再讲一次？', 2, '排班', '反馈谈话', '班前会', '冲突处理'),
      ]
      const isBegun = status === 3 || status === 4
      // Questions are built anew for each vote, so these counts are not shared. For the first
      // question 9 + 14 + 6 makes 29, the same as joinNumber; the second adds up to 32 because a
      // member may choose two options there.
      for (const { questionAttrs } of isBegun ? questions : [])
        for (const [index, each] of questionAttrs.entries()) each.selectCount = [9, 14, 6, 3][index]
      return {
        id: `${room.info.id}-${id}`,
        name,
        status,
        publishMember: { fullName: '周启明' },
        joinNumber: isBegun ? 29 : 0,
        endTime: Date.now() + ends * day,
        questions,
        ballots: new Map(),
      }
    }
    const votes = room.info.isOurs
      ? [
          vote('dinner', '结业晚餐', 3, 2),
          vote('best', '最佳小组', 4, -2),
          vote('draft', '下期主题', 1, 9),
          vote('later', '班服颜色', 2, 12),
          vote('gone', '合影地点', 5, 3),
          vote('sending', '课后读书', 6, 6),
        ]
      : []
    urns.set(room, votes)
    return votes
  }
  type Request = Parameters<typeof sessions.memberOf>[0]
  const ofClass = (request: Request, classId: string): DemoVote[] =>
    votesOf(rooms.open(sessions.memberOf(request), classId))
  // Searches only the classrooms of the member asking, so a vote in another room is answered with
  // 404, just like an id that does not exist.
  const find = (request: Request, id: string): DemoVote =>
    rooms
      .all(sessions.memberOf(request))
      .flatMap(votesOf)
      .find((vote) => vote.id === id) ?? refuse(900005, 404)
  // A vote stored with status 3 is reported as 4 once its endTime has passed, while the stored
  // status stays 3. Code that needs to know whether a vote is still open has to ask here.
  const listed = ({ questions: _questions, ballots: _ballots, ...vote }: DemoVote): Partial<ClassVote> => ({
    ...vote,
    // Nobody has voted: there is nothing to tell.
    joinNumber: vote.joinNumber || undefined,
    status: vote.status === 3 && vote.endTime < Date.now() ? 4 : vote.status,
  })
  // Copies only the named fields of each option, so that someone about to answer does not see how
  // others chose.
  const withoutCounts = (vote: DemoVote): VoteQuestion[] =>
    vote.questions.map(({ questionAttrs, ...rest }) => ({
      ...rest,
      questionAttrs: questionAttrs.map(({ name, value, type }) => ({ name, value, type })),
    }))
  // Percentages are shares of all choices made, not of voters, rounded to one decimal: counts of
  // 9, 14 and 6 give 31, 48.3 and 20.7. With no choices at all the share is 0 instead of a
  // division by zero.
  const withShares = ({ questions }: DemoVote): VoteQuestion[] =>
    questions.map((one) => {
      const sum = one.questionAttrs.reduce((all, { selectCount = 0 }) => all + selectCount, 0)
      return {
        ...one,
        questionAttrs: one.questionAttrs.map((each) => ({
          ...each,
          selectCount: each.selectCount ?? 0,
          selectPercent: sum ? Math.round(((each.selectCount ?? 0) / sum) * 1000) / 10 : 0,
        })),
      }
    })

  /* Those who vote */

  type OfClass = { Querystring: { businessId: string; voteId: string } }
  app.get<OfClass & Paged>(path(classPaths.frontVoteList), (request) => {
    // Filters on the stored status, so a vote past its end stays in the list and listed then shows
    // it as 4.
    const shown = ofClass(request, request.query.businessId).filter(({ status }) => [3, 4].includes(status))
    return pageOf(shown.map(listed), request.query)
  })
  app.get<OfClass>(path(classPaths.userRecord), (request): VoteRecord => {
    const ballot = find(request, request.query.voteId).ballots.get(sessions.memberOf(request).id)
    return ballot ? { id: ballot.id, status: 1 } : {}
  })
  app.get<OfClass>(path(classPaths.answerQuestion), (request) => {
    const vote = find(request, request.query.voteId)
    return { researchQuestionary: { name: vote.name, dimensions: [{ questions: withoutCounts(vote) }] } }
  })
  app.post<{ Body: { voteId: string; researchAnswerRecords: string } }>(
    path(classPaths.submitVote),
    (request) => {
      const member = sessions.memberOf(request)
      const vote = find(request, request.body.voteId)
      // Goes through listed so that a vote past its endTime is refused even though it is stored as
      // 3. A second ballot from the same member is refused too.
      if (listed(vote).status !== 3 || vote.ballots.has(member.id)) refuse(3)
      // Parsed before anything is stored, so a body that is not valid JSON leaves the ballots and
      // joinNumber as they were.
      const answers = JSON.parse(request.body.researchAnswerRecords) as VoteAnswer[]
      vote.ballots.set(member.id, { id: randomUUID(), answers })
      vote.joinNumber += 1
      for (const { questionId, answer } of answers) {
        // An answer lists option names with commas: '0,2' adds one to the first and third options,
        // and the Set counts a repeated name once. Names are numbers, hence the String below. An
        // unknown questionId adds nothing.
        const chosen = new Set(answer.split(','))
        const { questionAttrs = [] } = vote.questions.find(({ id }) => id === questionId) ?? {}
        for (const each of questionAttrs)
          if (chosen.has(String(each.name))) each.selectCount = (each.selectCount ?? 0) + 1
      }
      return {}
    },
  )
  app.get<{ Querystring: { researchRecordId: string } }>(path(classPaths.userRecordDetail), (request) => {
    const member = sessions.memberOf(request)
    // Compares against the member's own ballot in each vote, so the record of someone else is not
    // found.
    const isIt = (vote: DemoVote): boolean =>
      vote.ballots.get(member.id)?.id === request.query.researchRecordId
    const vote = rooms.all(member).flatMap(votesOf).find(isIt) ?? refuse(900005, 404)
    return {
      researchQuestionary: {
        name: vote.name,
        joinNumber: vote.joinNumber,
        dimensions: [{ questions: withShares(vote) }],
        researchAnswerRecordMaps: [{ researchAnswerRecords: vote.ballots.get(member.id)!.answers }],
      },
    }
  })

  /* Who has them vote */

  const teacherOnly = (request: Request): void => {
    const { roles } = sessions.memberOf(request)
    if (!roles.includes('headTeacher') && !roles.includes('lecturer')) refuse(3, 403)
  }
  app.get<OfClass & Paged>(path(classPaths.voteList), (request) => {
    teacherOnly(request)
    return pageOf(ofClass(request, request.query.businessId).map(listed), request.query)
  })
  // Both endTime and dimensions arrive as strings. Only the first dimension is read, and it must
  // hold at least one question. Questions keep the id they come with and get a new one otherwise.
  const formOf = ({
    name,
    endTime,
    dimensions,
  }: VoteBody['Body']): Pick<DemoVote, 'name' | 'endTime' | 'questions'> => {
    const [{ questions }] = JSON.parse(dimensions) as [{ questions: VoteQuestion[] }]
    if (!questions.length) refuse(3)
    return {
      name,
      endTime: Number(endTime),
      questions: questions.map((one) => ({ ...one, id: one.id ?? randomUUID() })),
    }
  }
  app.post<VoteBody>(path(classPaths.createVote), (request) => {
    teacherOnly(request)
    const vote: DemoVote = {
      id: randomUUID(),
      status: 3,
      publishMember: { fullName: sessions.memberOf(request).fullName },
      joinNumber: 0,
      ballots: new Map(),
      ...formOf(request.body),
    }
    // The form has been read by now, so a refused one adds no vote. The new vote goes first in the
    // list.
    ofClass(request, request.body.businessId).unshift(vote)
    return {}
  })
  app.get<ById>(at(classPaths.vote), (request) => {
    const vote = find(request, request.params.id)
    return {
      id: vote.id,
      name: vote.name,
      endTime: vote.endTime,
      dimensions: [{ questions: withoutCounts(vote) }],
    }
  })
  app.put<ById & VoteBody>(at(classPaths.vote), (request) => {
    teacherOnly(request)
    // Changes the vote in place, keeping its id, publisher, ballots and joinNumber. Both the
    // lookup and the form are evaluated before the assignment, so if either is refused nothing
    // changes.
    Object.assign(find(request, request.params.id), formOf(request.body), { status: 3 })
    return {}
  })
  app.delete<ById>(at(classPaths.vote), (request) => {
    teacherOnly(request)
    const vote = find(request, request.params.id)
    // The vote does not know its room, so each of the member's rooms is filtered by object
    // identity; in the others the list keeps the same votes.
    for (const room of rooms.all(sessions.memberOf(request)))
      urns.set(
        room,
        votesOf(room).filter((one) => one !== vote),
      )
    return {}
  })
  app.put<ById>(at(classPaths.endVote), (request) => {
    teacherOnly(request)
    // Only the status changes; endTime keeps the moment that was planned.
    Object.assign(find(request, request.params.id), { status: 4 })
    return {}
  })
  app.get<{ Querystring: { researchQuestionaryId: string } }>(path(classPaths.summaryDetail), (request) => {
    const vote = find(request, request.query.researchQuestionaryId)
    return { name: vote.name, dimensions: [{ questions: withShares(vote) }] }
  })
}
