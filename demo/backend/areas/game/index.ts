/*
 * Serves the quiz games: lists of games and sections, the play itself, rankings and drawings.
 * Entering a section creates a `DemoPlay` and stores it in the learner's career, and later
 * requests find it there by its id. When a play ends it calls `reward`, which adds experience,
 * marks the section as passed and books points. The passed sections then decide which section may
 * be entered next, and together with the experience they feed the rankings.
 */
import type { Game, GameSection, Player, RankedPlayer } from '@/api/game'
import type { DemoMember } from '../../company.ts'
import type { Area } from '../../index.ts'
import { oneOf, pageOf, type Paged } from '../../lists.ts'
import { perMember } from '../../perMember.ts'
import { refuse } from '../../refusal.ts'
import { createPurses } from '../points/purses.ts'
import { isOldHand } from '../record/past.ts'
import { drawingIn, drawingPath } from './drawings.ts'
import { createGames, type DemoGame, type DemoSection } from './games.ts'
import { DemoPlay } from './play.ts'

const game = '/api/v1/exam/game/front'
const section = '/api/v1/exam/game-section/front'

const levels = ['火星', '烛光', '灯笼', '灯塔', '月光', '星河']
/**
 * Runs parallel to `levels`: both are read at the same index, and `lights` in the drawings needs
 * one entry for each as well.
 */
const thresholds = [0, 100, 300, 700, 1500, 3000]

/** What a learner has reached. */
type Career = { experience: number; passed: Set<DemoSection>; plays: Map<string, DemoPlay> }

/** The quiz game: practice, challenges of many sections, and who has come farthest. */
export const area: Area = (app, { company, of, rules, sessions }) => {
  // Careers remember passed sections by reference, so these objects have to stay the same ones.
  // With a rebuilt list, each section would look unpassed.
  const games = of(createGames)
  const purseOf = of(createPurses)
  const everybody = [...company.members]
  rules.set(
    'GAME_LEVEL_SETTINGS',
    levels.map((name, at) => ({ name, exp: String(thresholds[at]), pic: drawingPath(`level-${at + 1}`) })),
  )

  /** Who was here before the demo began has played before. */
  const careerOf = perMember((member): Career => {
    // Somebody who isn't among the company's members gets -1 here and so starts without
    // experience.
    const place = everybody.indexOf(member)
    // Spreads the others between 60 and 1980 without chance, so a place gives the same amount each
    // time: place 1 gives (37 + 3) * 20 = 800.
    const experience = place < 0 ? 0 : isOldHand(member) ? 420 : (((place * 37) % 97) + 3) * 20
    // Takes sections from the front of each challenge, because `enter` expects no gaps. An
    // experience of 800 gives 4 of them, and a shorter challenge simply gives all it has.
    const passed = games
      .filter(({ type }) => type === 1)
      .flatMap(({ sections }) => sections.slice(0, isOldHand(member) ? 4 : Math.floor(experience / 170)))
    return { experience, passed: new Set(passed), plays: new Map() }
  })

  app.get<Paged & { Querystring: { type: string } }>(`${game}/list`, (request) => {
    // The query carries the type as text, hence `String`. The sections are taken out of each row
    // because their drafts contain the right answers.
    const rows = games
      .filter(({ type }) => String(type) === request.query.type)
      .map(({ sections: _, ...game }): Game => game)
    return pageOf(rows, request.query)
  })
  app.get<Paged & { Querystring: { id: string } }>(`${game}/section-list`, (request) => {
    const { passed } = careerOf(sessions.memberOf(request))
    // Fields are picked one by one for the same reason: a copy of the whole section would send its
    // drafts along.
    const rows = oneOf(games, request.query.id).sections.map((section): GameSection => ({
      ...{ id: section.id, order: section.order, integral: section.integral },
      isPassed: passed.has(section),
    }))
    return pageOf(rows, request.query)
  })

  /* One play */

  app.get<{ Querystring: { gameId: string; order: string } }>(`${section}/enter`, (request, reply) => {
    // As a careless platform does.
    void reply.header('Cache-Control', 'max-age=60')
    const member = sessions.memberOf(request)
    const { passed, plays } = careerOf(member)
    const wanted = oneOf(games, request.query.gameId)
    const order = Number(request.query.order)
    // An order that is missing or not a number becomes NaN and finds no section, and a game
    // without sections ends here for any order.
    const played = wanted.sections[order] ?? refuse(900005, 404)
    // Each earlier section must be passed. A practice game has only order 0, so this never stops
    // it.
    if (wanted.sections.some((earlier) => earlier.order < order && !passed.has(earlier))) refuse(33301)

    // `plays.size` is read before the new play is stored, so a learner's first play counts as
    // number 0. The callback runs when the play is over, long after this request.
    const play = new DemoPlay(wanted, played, dealt(wanted, played, plays.size), (play) =>
      reward(member, play),
    )
    plays.set(play.id, play)
    const { answerTime, errorTimes } = played
    return { id: play.id, gameSection: { answerTime, errorTimes }, paper: { questions: play.sent() } }
  })
  function reward(member: DemoMember, play: DemoPlay): void {
    const career = careerOf(member)
    const { game, section, status } = play
    // Has to be read before the section is added to `passed` below, or no play would count as the
    // first.
    const isFirst = !career.passed.has(section)
    // Practice earns points once, and experience each time.
    play.integral = !isFirst ? 0 : status === 2 ? section.integral : game.type === 0 && play.isPerfect ? 5 : 0
    // Five right answers in a row earn 5 * 10 for the answers and (0 + 1 + 2 + 3 + 4) * 2 for the
    // streak, 70 in all; passing the section for the first time makes it 90.
    play.experience = play.earned + (status === 2 && isFirst ? 20 : 0)
    career.experience += play.experience
    // Practice never reaches status 2, so it is added only once it has brought points. After a
    // play with mistakes, a later perfect one can still earn them.
    if (status === 2 || play.integral) career.passed.add(section)
    if (play.integral)
      purseOf(member).book({ typeStr: '其他', ruleName: `答题游戏《${game.name}》`, score: play.integral })
  }

  type Post = { Body: { gameRecordId: string; questionId: string; answer?: string; skipNum?: string } }
  // Looks only among the member's own plays: the id of somebody else's play gets a 404 too.
  const playIn = (member: DemoMember, id: string): DemoPlay =>
    careerOf(member).plays.get(id) ?? refuse(900005, 404)
  app.post<Post>(`${section}/next-question`, (request) => {
    const { gameRecordId, questionId, answer = '' } = request.body
    return playIn(sessions.memberOf(request), gameRecordId).post(questionId, answer)
  })
  app.post<Post>(`${section}/skip-question`, (request) => {
    const { gameRecordId, skipNum } = request.body
    // Skipped questions are judged as wrong answers and can lose a challenge. Without `skipNum`
    // the number is NaN, and nothing is skipped.
    return playIn(sessions.memberOf(request), gameRecordId).skip(Number(skipNum))
  })
  app.get<{ Querystring: { gameRecordId: string } }>(`${section}/review`, (request) => {
    const play = playIn(sessions.memberOf(request), request.query.gameRecordId)
    // Of what a lost section hasn't come to, nothing is told.
    const questions = play.sent().filter(({ isRight }) => isRight !== undefined)
    return { paper: { questionNum: questions.length, questions } }
  })

  /* Who has come how far */

  const playerOf = (member: DemoMember): Player => ({
    fullName: member.fullName,
    headPortraitPath: member.headPortraitPath,
    experience: careerOf(member).experience,
  })
  app.get(`${game}/member-info`, (request) => playerOf(sessions.memberOf(request)))

  /** `type` "2": the learner's department alone. */
  function ranked(own: DemoMember, { type, id }: RankQuery): (RankedPlayer & { member: DemoMember })[] {
    // With an id the ranking counts passed sections of that game, otherwise experience.
    const challenge = id ? oneOf(games, id) : undefined
    const reached = (member: DemoMember): number =>
      challenge ? countPassed(challenge, careerOf(member)) : careerOf(member).experience
    // The set adds a learner who isn't among the company's members without listing anybody twice.
    const players = [...new Set([...everybody, own])]
      .filter(({ organization }) => type !== '2' || organization?.id === own.organization?.id)
      .map((member) => ({ member, amount: reached(member) }))
      .filter(({ amount }) => amount > 0)
      .sort((one, other) => other.amount - one.amount)
    // Amounts of 800, 420, 420 and 60 get the ranks 1, 2, 2 and 4, as `findIndex` stops at the
    // first equal one. `currentSection` counts from 0, like `order`; it can't fall below that,
    // because amounts of 0 are already gone.
    return players.map(({ member, amount }) => ({
      member,
      ...playerOf(member),
      // Equals share a place.
      rank: players.findIndex((other) => other.amount === amount) + 1,
      ...(challenge && { currentSection: amount - 1 }),
    }))
  }
  type RankQuery = { type: string; id?: string }
  type Ranking = { Querystring: RankQuery & Paged['Querystring'] }
  const sent = ({ member: _, ...row }: ReturnType<typeof ranked>[number]): RankedPlayer => row
  for (const kind of ['rank-total', 'rank-section']) {
    app.get<Ranking>(`${game}/${kind}`, (request) =>
      pageOf(ranked(sessions.memberOf(request), request.query).map(sent), request.query),
    )
    app.get<Ranking>(`${game}/${kind}-current-user`, (request) => {
      const own = sessions.memberOf(request)
      // Searches the whole ranking and not one page of it. Whoever has reached nothing isn't in it
      // and gets null as rank.
      const row = ranked(own, request.query).find(({ member }) => member === own)
      return row ? sent(row) : { ...playerOf(own), rank: null, currentSection: null }
    })
  }

  app.get<{ Params: { file: string } }>('/app/game/:file', (request, reply) =>
    reply.type('image/svg+xml').send(drawingIn(request.params.file) ?? refuse(3, 404)),
  )
}

/** A challenge asks the same each time, practice goes on where it stopped. */
function dealt({ type }: DemoGame, { drafts }: DemoSection, plays: number): DemoSection['drafts'] {
  // The sixteen fire questions come as 1 to 10 in play 0, and as 11 to 16 followed by 1 to 4 in
  // play 1. A topic with fewer than ten is dealt whole, so no question appears twice in a play.
  const count = Math.min(10, drafts.length)
  return type === 1
    ? drafts
    : Array.from({ length: count }, (_, at) => drafts[(plays * count + at) % drafts.length]!)
}

const countPassed = ({ sections }: DemoGame, { passed }: Career): number =>
  sections.filter((section) => passed.has(section)).length
