import type { PointsGrade, PointsRule, RuleGroup } from '@/api/points/rules'
import type { Area } from '../../index.ts'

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

const grades: PointsGrade[] = [
  { gradeName: '勤学新人' },
  { gradeScore: 300, gradeName: '勤学能手' },
  { gradeScore: 1000, gradeName: '勤学达人' },
  { gradeScore: 3000, gradeName: '勤学之星' },
  { gradeScore: 8000, gradeName: '学堂导师' },
]

export const rules: Area = (app) => {
  app.get('/api/v1/profile/integralGrade', () => groups)
  app.get('/api/v1/profile/ratingRule', () => grades)
}
