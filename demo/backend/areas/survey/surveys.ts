/*
 * Holds the papers and builds the demo's list of surveys from them. The constants describe the
 * questions, and the local `survey` in `createSurveys` wraps a paper in dates, counts and defaults
 * that each entry may override. Dates count in days from the moment of the call, while statuses
 * are set by hand, so the two have to agree. Prepared answers quote ids that `part` derives from
 * the order of the questions, so they must be changed together.
 */
import type { GivenAnswer, SurveyInfo, SurveyPaperRecord, SurveyStatus } from '@/api/survey'
import { day } from '../../time.ts'
import { essay, matrix, multiple, part, single } from './questions.ts'

export type Survey = Omit<SurveyInfo, 'joinNumber'> &
  Pick<SurveyPaperRecord, 'type' | 'answerPaperRule' | 'permitViewCount' | 'dimensions'> & {
    /** Learners who have answered. */
    viewNumber: number
    status: SurveyStatus
    /** Not for this learner. */
    isForOthers?: boolean
    /** What every learner has answered before they first look. */
    past?: GivenAnswer[]
    /** It belongs to a class or a course, and stands in no list of surveys. */
    isPart?: boolean
    /** Each lecturer of the class has a paper of their own. */
    isForLecturers?: boolean
  }

const must = { required: 1 } as const
const may = {}
const notes = '<p>问卷匿名统计，约需 3 分钟。结果只用来改进培训安排，<strong>不影响考核</strong>。</p>'

const firstWeek = [
  part(
    'week-start',
    { name: '入职第一周', description: '<p>请按真实感受作答。</p>' },
    single('你对第一周的安排满意吗？', must, '很满意', '满意', '一般', '不满意，因为……'),
    multiple(
      '哪些内容对你帮助最大？',
      { ...must, maxChoice: 2 },
      '门店参观',
      '带教师傅',
      '线上课程',
      '其他，比如……',
    ),
  ),
  part(
    'week-team',
    { name: '团队与环境' },
    matrix(
      '请为下列各项打分。',
      must,
      ['同事的帮助', '工作餐', '更衣室和休息区，包括储物柜、饮水机和微波炉'],
      '很好',
      '还行',
      '需要改进',
    ),
    essay('还有什么想告诉我们？'),
  ),
]

/**
 * The paper of any survey that names no other; `pastShifts` answers it.
 */
const shifts = [
  part(
    'shifts',
    {},
    single('目前的排班是否合理？', must, '合理', '基本合理', '不合理'),
    multiple('希望调整哪些方面？', may, '提前公布班次', '减少连班', '可以换班'),
    essay('其他建议'),
  ),
]

const canteen = [
  part(
    'canteen-food',
    { name: '菜品', description: '<p>只针对最近一个月。</p>' },
    single('菜品的口味如何？', must, '很好', '还行', '不合口味'),
    single('菜量够吗？', may, '够', '偏少', '偏多'),
    multiple(
      '希望增加哪些菜？',
      { ...must, minChoice: 2, maxChoice: 3 },
      '素菜',
      '汤',
      '面食',
      '水果',
      '粗粮',
    ),
  ),
  part(
    'canteen-service',
    { name: '服务' },
    single('排队的时间可以接受吗？', may, '可以', '有点久', '太久'),
    essay('对食堂还有什么建议？'),
  ),
]

/**
 * Two surveys use this paper and so have the same question ids. Their answers do not mix, because
 * each entry keeps its own.
 */
const lecturer = [
  part(
    'lecturer',
    { name: '授课质量', description: '<p>请根据本次课程评价这位老师。</p>', avgScorePercent: 8550 },
    single('讲解是否清楚？', must, '非常清楚', '清楚', '一般', '不清楚'),
    single('案例是否贴近工作？', must, '非常贴近', '贴近', '一般', '不贴近'),
    essay('想对老师说的话'),
  ),
]

const team = [
  part(
    'team',
    {},
    single('你现在带几个人？', must, '三人以内', '四到八人', '九人以上'),
    multiple('带人时最难的是什么？', { ...must, maxChoice: 2 }, '布置任务', '给反馈', '排班', '开班前会'),
    essay('最想在课上练什么？'),
  ),
]

const satisfaction = [
  part(
    'satisfaction',
    { name: '班级安排' },
    single('时间和地点合适吗？', must, '合适', '还行', '不合适'),
    single('学到的内容用得上吗？', must, '马上能用', '有一些', '用不上'),
    essay('哪里可以更好？'),
  ),
]

/**
 * The essay `satisfaction-3` is not required and has no answer here.
 */
const pastSatisfaction: GivenAnswer[] = [
  { questionId: 'satisfaction-1', answer: '0' },
  { questionId: 'satisfaction-2', answer: '0' },
]
/**
 * Choices are places counted from zero and joined by commas: `0,2` means the first and the third
 * option. An essay's answer is the text itself.
 */
const pastShifts: GivenAnswer[] = [
  { questionId: 'shifts-1', answer: '1' },
  { questionId: 'shifts-2', answer: '0,2' },
  { questionId: 'shifts-3', answer: '周末的班次能早两天公布就更好了。' },
]

/** One in each state that the way in knows, and one of each kind of paper. */
export function createSurveys(): Survey[] {
  // Read once, so that the periods of all surveys are measured from the same moment.
  const now = Date.now()
  // `from` and `to` are days from now, taken out here so that they do not end up as fields. Left
  // out, they give a survey that began three days ago and runs for fourteen more.
  const survey = (
    id: string,
    name: string,
    { from = -3, to = 14, ...rest }: Partial<Survey> & { from?: number; to?: number } = {},
  ): Survey => {
    // Settled first, because the number of questions depends on it. A matrix counts as one
    // question, so the first week's paper has four.
    const dimensions = rest.dimensions ?? shifts
    // What `rest` holds replaces the defaults, even with an empty text. `dimensions` follows it,
    // so that an undefined one cannot undo the fallback.
    return {
      id,
      name,
      description: `${name}：说说你的想法。`,
      startTime: now + from * day,
      endTime: now + to * day,
      viewNumber: 120,
      publishOrganization: { name: '培训发展部' },
      questionNumber: dimensions.reduce((sum, { questions = [] }) => sum + questions.length, 0),
      questionaryDetail: '问卷匿名统计',
      questionaryDetailRich: notes,
      status: 3,
      type: 1,
      permitViewCount: 1,
      ...rest,
      dimensions,
    }
  }
  // Spread before the fields that differ: the evaluations of lecturers then put their own paper in
  // place of `satisfaction`.
  const assessment = { type: 3, permitViewCount: 0, isPart: true, dimensions: satisfaction } as const
  const over = { from: -380, to: -350, status: 4 } as const
  // `{origin}` in the first survey's note has no dollar sign, so it stays in the text as written.
  // `past` reaches a member through `entryOf`, which leaves newcomers out.
  return [
    survey('survey-first-week', '第一周感受调研', {
      viewNumber: 73,
      dimensions: firstWeek,
      questionaryDetailRich: `${notes}<p>正在上团队班的同事，请另外填写<a href="{origin}/#/exam/research-activity/detail/survey-lecturers/class-lead">讲师评估</a>。</p>`,
      topics: [{ topicId: 'topic-store' }, { topicId: 'topic-newcomer' }],
    }),
    survey('survey-canteen', '员工食堂菜品与服务意见征集', { answerPaperRule: 2, dimensions: canteen }),
    survey('survey-answered', '门店班次满意度', { viewNumber: 212, past: pastShifts }),
    survey('survey-next-month', '年度培训需求调研', { from: 30, to: 60, status: 2, viewNumber: 0 }),
    survey('survey-last-year', '去年的年会反馈', { ...over, viewNumber: 431 }),
    survey('survey-last-year-answered', '去年的培训反馈', { ...over, past: pastShifts }),
    survey('survey-withdrawn', '旧版制服意见征集', { status: 5, questionaryDetail: '' }),
    survey('survey-managers', '管理者访谈', { isForOthers: true }),
    survey('survey-lecturers', '讲师评估', { ...assessment, dimensions: lecturer, isForLecturers: true }),
    survey('assessment-mentor', '导师评估', { ...assessment, dimensions: lecturer }),
    survey('survey-team', '团队现状小调研', { isPart: true, viewNumber: 21, dimensions: team }),
    survey('assessment-opening', '开班满意度评估', { ...assessment, viewNumber: 18 }),
    survey('assessment-season', '上季度课程满意度评估', {
      ...assessment,
      from: -40,
      to: -10,
      status: 4,
      viewNumber: 402,
    }),
    survey('assessment-autumn', '结业满意度评估', {
      ...assessment,
      from: -60,
      to: -46,
      status: 4,
      viewNumber: 31,
    }),
    survey('assessment-autumn-plan', '课程安排满意度评估', {
      ...assessment,
      from: -80,
      to: -60,
      status: 4,
      viewNumber: 38,
      past: pastSatisfaction,
    }),
  ]
}
