/*
 * Makes the demo's competitions, with times that always lie around the present. Each story gives
 * its dates in days from now; stage() turns these into times and a status, and createCompetitions
 * adds defaults, covers and ids before the works are made from the finished list. The status of a
 * stage is settled once, when the stories are built, while progressOf compares a competition with
 * the clock each time it is asked. The resulting objects are live state: the routes raise their
 * counts in place.
 */
import type { Competition, CompetitionDetail, Prize, Progress, Stage } from '@/api/competition/competitions'
import type { StageRules } from '@/api/competition/works'
import type { Demo } from '../../index.ts'
import { oneOf } from '../../lists.ts'
import { day, hour } from '../../time.ts'
import { drawOfCompetition } from './pictures.ts'
import { createWorks, type DemoEntry, type DemoWork } from './works.ts'

/**
 * A stage together with the rules for judging in it. The two times are required here, since
 * stage() fills them in for every stage.
 */
export type DemoStage = Stage & StageRules & { startTime: number; resultPublish: number }

/**
 * What is kept on the server for a competition. The sign-up is left out because it differs from
 * member to member; the detail route adds it for whoever asks. The counts, dates and cover are
 * required, so that the list can show them without checks.
 */
export type DemoCompetition = Omit<CompetitionDetail, 'competitionRegist' | 'competitionProcesses'> &
  Required<Pick<Competition, 'browseTotal' | 'competitionBegin' | 'competitionEnd' | 'coverPath'>> & {
    holdName: string
    /**
     * Fuller than what the competition's detail sends: the judging rules stay on these objects and
     * are read when a work is opened or scored.
     */
    competitionProcesses: DemoStage[]
    /** Only for those who lead people, or withdrawn since the list was made. */
    refusedWith?: 80100 | 900005
  }

/**
 * The short form in which competitions are written down below. Anything of the finished
 * competition may be given and then wins over the defaults; the four fields that follow exist only
 * here and are turned into other fields by createCompetitions.
 */
type Story = Pick<DemoCompetition, 'id' | 'name' | 'holdName'> &
  Partial<DemoCompetition> & {
    /** In days from now. */
    begins: number
    /**
     * Nothing derives this from the stages, so keep it equal to the last number of the last stage,
     * as in contest-window, where both are 20. Otherwise the competition could be over while its
     * final stage still runs, or the other way round.
     */
    ends: number
    /**
     * In order of time. Which one is the last is not worked out from the order: the story says so
     * itself with isLast.
     */
    stages: DemoStage[]
    /**
     * Names alone. Their ids come from their places, counted from one: 节日橱窗 becomes
     * contest-window-type-2. A name put in before others changes the ids of all that follow.
     */
    types: string[]
  }

/** What stands at a time in days from now, on the hour. */
const at = (days: number): number => Math.floor((Date.now() + days * day) / hour) * hour

/** A stage from its beginning to its results; works come in first, then they are judged. Days from now. */
function stage(
  id: string,
  name: string,
  [begin, handedIn, judged, published]: [number, number, number, number],
  rules: Partial<DemoStage> = {},
): DemoStage {
  // Judged by the days given, not by the times. In contest-lessons the first stage, from -25 to
  // -8, is over (3), the second, from -8 to 6, is running (2), and the final, from 6 on, has not
  // begun (1). A start of 0 counts as begun, and results due at 0 as published. Colleagues may
  // score only in a running stage, unless the rules, which are spread last, say otherwise.
  const status: Progress = begin > 0 ? 1 : published > 0 ? 2 : 3
  return {
    id,
    name,
    status,
    startTime: at(begin),
    worksCommitBegin: at(begin),
    worksCommitEnd: at(handedIn),
    worksJuryBegin: at(handedIn),
    worksJuryEnd: at(judged),
    resultPublish: at(published),
    isLast: 0,
    isFinish: published > 0 ? 0 : 1,
    juryType: 0,
    jurySys: 0,
    scoreLimit: status === 2 ? 1 : 0,
    requireAudience: status === 2 ? 1 : 0,
    ...rules,
  }
}

/**
 * The picture comes after the description, so a prize that has a picture but no words must still
 * pass an empty description, as window-public does.
 */
const prize = (id: string, name: string, number: number, description = '', picturePath = ''): Prize => ({
  id,
  name,
  number,
  description,
  picturePath,
})

/**
 * The name without its ending has to be one that the route for /app/competitions/:file can draw.
 */
const picture = (name: string): string => `app/competitions/${name}.svg`

/** One in each state: works come in, are judged by number and by table, not begun, and over. */
const stories = (): Story[] => [
  {
    id: 'contest-window',
    name: '橱窗陈列大赛',
    holdName: '华东销售部',
    begins: -6,
    ends: 20,
    scjoinMemberCount: 128,
    browseTotal: 3460,
    requireRegist: 1,
    registBegin: at(-6),
    registEnd: at(8),
    content: `<p>路过的人，平均只看一眼橱窗：三秒。</p><p>这个秋天，我们想看看你的三秒。拍下你布置的橱窗，写一句你想让顾客记住的话。手机拍就行，不用修图，但请擦干净玻璃。</p>
<p><img src="app/competitions/window-hint.svg"></p><p><b>怎么评</b></p><ul><li>一眼看得懂主角是谁</li><li>颜色不超过三种</li><li>店里现有的道具，花费不超过两百元</li></ul><p>陈列图集可以先看看：<a href="#/knowledge/detail/knowledge-display">橱窗陈列图集</a></p>`,
    types: ['季节橱窗', '节日橱窗', '儿童专区'],
    competitionCourses: [{ type: 1, fileId: 'file-knowledge-display', name: '橱窗陈列图集.pdf' }],
    stages: [
      stage('window-first', '门店初选', [-6, 8, 12, 13]),
      stage('window-final', '全国决选', [13, 14, 18, 20], { isLast: 1, jurySys: 1 }),
    ],
    competitionPrizes: [
      prize(
        'window-gold',
        '金橱窗奖',
        1,
        '一千积分，和总部陈列师一起布置下一季的旗舰店橱窗。',
        picture('prize-gold'),
      ),
      prize('window-silver', '银橱窗奖', 3, '六百积分，加一套陈列工具箱。', picture('prize-silver')),
      prize('window-bronze', '铜橱窗奖', 6, '三百积分。', picture('prize-bronze')),
      prize('window-public', '最受同事喜爱奖', 1, '', picture('prize-heart')),
    ],
  },
  {
    id: 'contest-lessons',
    name: '一分钟微课大赛',
    holdName: '人力资源部',
    begins: -25,
    ends: 15,
    scjoinMemberCount: 64,
    browseTotal: 5210,
    requireRegist: 1,
    registBegin: at(-25),
    registEnd: at(-12),
    uploadWorksLimit: 1,
    content:
      '<p>一分钟，讲清一件事。</p><p>选一个你每天都会被问到的问题，用一分钟讲给新同事听。可以拍视频、录音，也可以写成一页纸。</p><p>复赛由七位评委按评分表打分，同事打的分也算：占三成。</p>',
    types: ['视频', '音频', '图文'],
    stages: [
      stage('lessons-first', '初赛', [-25, -12, -9, -8]),
      stage('lessons-second', '复赛', [-8, -5, 5, 6], { juryType: 1, scoreTableId: 'table-lessons' }),
      stage('lessons-final', '决赛', [6, 8, 13, 15], {
        isLast: 1,
        juryType: 1,
        scoreTableId: 'table-lessons',
      }),
    ],
    competitionPrizes: [
      prize('lessons-gold', '一等奖', 1, '作品进入新员工必修课，署你的名字。', picture('prize-gold')),
      prize('lessons-silver', '二等奖', 2, '八百积分。', picture('prize-silver')),
      prize('lessons-bronze', '三等奖', 5, '四百积分。', picture('prize-bronze')),
    ],
  },
  {
    id: 'contest-stories',
    name: '“那一天，顾客对我说”服务故事征文',
    holdName: '客户服务中心',
    begins: -30,
    ends: 4,
    scjoinMemberCount: 41,
    browseTotal: 1890,
    requireRegist: 0,
    content: '<p>八百字以内，写一个真实的人。不写口号，不写“用心服务”四个字。</p>',
    types: ['热线故事', '门店故事'],
    stages: [stage('stories-only', '评审', [-30, -6, 3, 4], { isLast: 1, jurySys: 1 })],
    competitionPrizes: [
      prize('stories-best', '最打动人奖', 3, '作品印进年度服务手册。', picture('prize-heart')),
    ],
  },
  {
    id: 'contest-safety',
    name: '安全知识擂台赛',
    holdName: '安全生产部',
    begins: 1,
    ends: 12,
    scjoinMemberCount: 0,
    browseTotal: 212,
    requireRegist: 1,
    registBegin: at(1),
    registEnd: at(6),
    types: ['个人', '班组'],
    stages: [
      stage('safety-first', '预赛', [1, 6, 8, 9]),
      stage('safety-final', '擂台赛', [9, 10, 11, 12], { isLast: 1 }),
    ],
    competitionPrizes: [prize('safety-master', '擂主', 1, '', picture('prize-gold'))],
  },
  {
    id: 'contest-photos',
    name: '“门店的一天”摄影赛',
    holdName: '人力资源部',
    begins: -70,
    ends: -12,
    scjoinMemberCount: 233,
    browseTotal: 12860,
    requireRegist: 0,
    isFinish: 1,
    content:
      '<p>从第一盏灯亮，到最后一道门关上。233 位同事交来了他们的一天，谢谢你们让我们看见彼此。</p><p>获奖作品正在总部一楼走廊展出，到年底。</p>',
    types: ['清晨', '白天', '夜晚'],
    stages: [
      stage('photos-first', '征集', [-70, -40, -34, -33]),
      stage('photos-final', '终评', [-33, -30, -14, -12], { isLast: 1 }),
    ],
    competitionPrizes: [
      prize('photos-gold', '年度照片', 1, '装裱后送到你的门店。', picture('prize-gold')),
      prize('photos-silver', '评委推荐', 3, '五百积分。', picture('prize-silver')),
      prize('photos-public', '同事最爱', 1, '', picture('prize-heart')),
    ],
  },
  {
    id: 'contest-leaders',
    name: '门店经理案例赛（仅限经理）',
    holdName: '人力资源部',
    begins: -20,
    ends: 10,
    scjoinMemberCount: 17,
    browseTotal: 96,
    content:
      '<p>写下你带团队时遇到的一个真实难题：当时怎么想，怎么做，现在回头看会怎么改。三页以内，隐去同事的名字。</p>',
    types: ['带人', '业绩', '顾客'],
    stages: [stage('leaders-only', '评选', [-20, 4, 8, 10], { isLast: 1 })],
    competitionPrizes: [
      prize('leaders-best', '最佳案例', 3, '收入下一期店长班的教材。', picture('prize-gold')),
    ],
    refusedWith: 80100,
  },
  {
    id: 'contest-uniforms',
    name: '新工装设计征集',
    holdName: '人力资源部',
    begins: -90,
    ends: -60,
    types: [],
    stages: [],
    refusedWith: 900005,
  },
  ...formerYears(),
]

/** Every season has had one, until four months ago. */
function formerYears(): Story[] {
  // One for each quarter, in order of the calendar: the month divided by three picks the theme.
  const themes = ['新春陈列赛', '服务话术赛', '盘点技能赛', '秋季搭配赛']
  const now = new Date()
  return Array.from({ length: 18 }, (_, index) => {
    // A month below zero rolls back into the year before: in March, index 0 gives month 2 - 4 =
    // -2, which is November of last year, so the theme is 秋季搭配赛. The 15th exists in every month; a
    // day such as the 31st could spill over into the next one.
    const end = new Date(now.getFullYear(), now.getMonth() - 4 - index * 3, 15)
    // Back to whole days from now, as stage() and createCompetitions count in these. The rounding
    // may move the end by some hours.
    const ends = Math.round((end.getTime() - now.getTime()) / day)
    // Counted from the latest backwards, so the same id stands for another season once the months
    // have moved on.
    const id = `contest-former-${index + 1}`
    // All dates lie in the past, which gives the only stage status 3. That the competition itself
    // is finished has to be said here, because the default is 0 and no date changes it.
    return {
      id,
      name: `${end.getFullYear()} 年${themes[Math.floor(end.getMonth() / 3)]}`,
      holdName: ['华东销售部', '客户服务中心'][index % 2]!,
      begins: ends - 30,
      ends,
      scjoinMemberCount: 40 + ((index * 37) % 90),
      browseTotal: 600 + ((index * 231) % 2400),
      isFinish: 1,
      types: ['个人', '门店'],
      stages: [stage(`${id}-only`, '评选', [ends - 30, ends - 12, ends - 2, ends], { isLast: 1 })],
    }
  })
}

type Competitions = {
  competitions: DemoCompetition[]
  works: DemoWork[]
  competitionOf: (work: DemoWork) => DemoCompetition
  stageOf: (work: DemoWork, entry: DemoEntry) => DemoStage
}

/** Competitions in which colleagues judge each other's works, with all that was handed in. */
export function createCompetitions(demo: Demo): Competitions {
  /** Those that nobody has drawn show the app's cover. */
  const coverOf = (id: string): string => (drawOfCompetition(id) ? picture(id) : '')
  // The order of the parts decides: defaults first, then the story, which may replace them, then
  // what is worked out from it. Taking begins, ends, stages and types out beforehand keeps the
  // short form from ending up in the competition.
  const competitions = stories().map(({ begins, ends, stages, types, ...story }): DemoCompetition => ({
    scjoinMemberCount: 0,
    browseTotal: 0,
    requireRegist: 0,
    isFinish: 0,
    competitionCourses: [],
    competitionPrizes: [],
    ...story,
    coverPath: coverOf(story.id),
    backgroundPath: coverOf(story.id),
    competitionBegin: at(begins),
    competitionEnd: at(ends),
    competitionProcesses: stages,
    competitionTypes: types.map((name, place) => ({ id: `${story.id}-type-${place + 1}`, name })),
  }))
  const competitionOf = ({ competitionId }: DemoWork): DemoCompetition => oneOf(competitions, competitionId)
  // The works are made from the finished competitions, so this has to come after the list above.
  return {
    competitions,
    works: createWorks(demo, competitions),
    competitionOf,
    // An entry knows only the id of its stage, so the way leads over the work to its competition
    // and searches that one's stages alone.
    stageOf: (work, { stageId }) => oneOf(competitionOf(work).competitionProcesses, stageId),
  }
}

/**
 * 1 is not begun, 2 running and 3 over; the very moments of beginning and end still count as
 * running. Asked on each request, it moves on while the demo is open: contest-safety changes from
 * 1 to 2 a day after the start, though its first stage keeps the status it was made with.
 */
export function progressOf({ competitionBegin, competitionEnd }: DemoCompetition): Progress {
  const now = Date.now()
  return competitionBegin > now ? 1 : competitionEnd < now ? 3 : 2
}
