/*
 * Holds the table of point rules and the table of grades, and serves both along with the drawn
 * medals. The purses take their scores from `promiseOf`, which reads the same table that is sent
 * to the screens, so what is promised and what is booked agree. A grade is known by its position
 * in `grades`, which also names its medal file.
 */
import type { PointsGrade, PointsRule, RuleGroup } from '@/api/points/rules'
import type { Area } from '../../index.ts'
import { refuse } from '../../refusal.ts'

/**
 * The texts stand around the two numbers, but their order differs: `study_hour` gives 10 points at
 * most 3 times a day, while `bar_view_num` wants 100 views for 5 points. So `num` is a daily limit
 * in some rules, a threshold in others, and 0 where there is neither.
 */
type Rule = [key: string, texts: [string, string, string?], num: number, score: number]

const rule = ([ruleKey, [descFirst, descSecond, descThird], ruleNum, ruleScore]: Rule): PointsRule => ({
  ruleKey,
  descFirst,
  descSecond,
  descThird,
  ruleNum,
  ruleScore,
})
const group = (aspectType: string, aspectDesc: string, rules: Rule[]): RuleGroup => ({
  aspectType,
  aspectDesc,
  ruleList: rules.map(rule),
})

/** How points are earned. The platform has no order of its own for them. */
const groups: RuleGroup[] = [
  group('study', '学习', [
    ['course_finish', ['学完一门课程得', '分'], 0, 30],
    ['study_hour', ['每学习一小时得', '分，每天最多', '次'], 3, 10],
    ['exam_pass', ['考试合格得', '分'], 0, 20],
    ['live_watch', ['看完一场直播得', '分，每天最多', '场'], 2, 15],
  ]),
  group('bar', '社区', [
    ['bar_share', ['发表一篇分享得', '分，每天最多', '篇'], 2, 5],
    ['bar_accept', ['回答被采纳得', '分'], 0, 20],
    ['bar_view_num', ['分享被浏览满', '次得', '分'], 100, 5],
    ['bar_praise_num', ['分享被点赞满', '次得', '分'], 10, 5],
  ]),
  group('knowledge', '知识', [
    ['lib_upload', ['上传的知识通过审核得', '分，每天最多', '份'], 3, 10],
    ['lib_download', ['知识被下载满', '次得', '分'], 10, 2],
    ['lib_collect', ['知识被收藏满', '次得', '分'], 10, 2],
  ]),
  group('comment', '评论', [['comment_course', ['评论课程得', '分，每天最多', '次'], 5, 1]]),
  group('userinfo', '个人资料', [['info_complete', ['填写完整的个人资料得', '分'], 0, 10]]),
  group('other', '其他', [['login_daily', ['每天登录得', '分'], 0, 1]]),
]

/** What the rule of that key promises, and how often a day at most; 0 stands for as often as it happens. */
export function promiseOf(ruleKey: string): { score: number; timesADay: number } {
  // The key has to be in the table, or taking the result apart throws.
  const { ruleScore = 0, ruleNum = 0 } = groups
    .flatMap(({ ruleList }) => ruleList)
    .find((rule) => rule.ruleKey === ruleKey)!
  // The number is passed on as it is, so `timesADay` means something just for rules without a
  // threshold. For `live_watch` it is 2, and the purses give nothing for the third live of a day.
  return { score: ruleScore, timesADay: ruleNum }
}

/** From so many points on, and the colours of the medal. */
const grades: [gradeScore: number, gradeName: string, ribbon: string, medal: string][] = [
  [0, '勤学新人', '#8fb8a8', '#c9b79c'],
  [300, '勤学能手', '#4f8fb8', '#d9995f'],
  [1000, '勤学达人', '#3c7d6d', '#b9c4d0'],
  [3000, '勤学之星', '#b3594f', '#f3b73e'],
  [8000, '学堂导师', '#6d6199', '#e58fb0'],
]

/**
 * Shared by the covers and the route below, which have to match.
 */
const medalPath = 'app/medals'

function gradeAt(at: number): Required<PointsGrade> {
  const [gradeScore, gradeName] = grades[at]!
  return { gradeScore, gradeName, cover: `${medalPath}/${at}.svg` }
}

/** What members are called who have earned so many points. Nobody loses it by spending some. */
export function gradeFor(points: number): Required<PointsGrade> {
  // Works as long as the grades rise and the first begins at 0. With 1200 points three of them are
  // reached, which gives position 2; exactly 300 is enough for position 1.
  return gradeAt(grades.filter(([from]) => from <= points).length - 1)
}

export const rules: Area = (app) => {
  app.get('/api/v1/profile/integralGrade', () => groups)
  app.get('/api/v1/profile/ratingRule', () => grades.map((_, at) => gradeAt(at)))
  app.get<{ Params: { file: string } }>(`/${medalPath}/:file`, (request, reply) => {
    // `parseInt` stops at the dot, so `2.svg` becomes 2. A name without a leading number, or one
    // beyond the table, finds no grade and is refused.
    const [, , ribbon, medal] = grades[parseInt(request.params.file)] ?? refuse(3, 404)
    return reply.type('image/svg+xml').send(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 96 96">
<path fill="${ribbon}" d="M24 4h22l12 34-18 9zM72 4H50L38 38l18 9z"/><circle cx="48" cy="60" r="30" fill="${medal}"/>
<circle cx="48" cy="60" r="23" fill="none" stroke="#fff" stroke-width="3" opacity=".6"/>
<path fill="#fff" d="m48 44 5 10 11 2-8 7 2 11-10-5-10 5 2-11-8-7 11-2z"/></svg>`)
  })
}
