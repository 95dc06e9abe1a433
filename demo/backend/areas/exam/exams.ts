/*
 * Holds the demo's exams as data: papers of drafted questions with a scale of points, and stories
 * that name only what differs from an ordinary running exam. createExams joins the two, laying
 * each story over a set of defaults and having its paper numbered, which gives the questions their
 * ids and scores. All dates hang on one moment, taken when the module loads, so ended, running and
 * coming exams keep their distance from each other. A story's past describes earlier attempts by
 * counts and flags, not as finished records.
 */
import type { ExamUserRecord, PaperAnswer } from '@/api/exam'
import { questionTypes } from '@/api/questionTypes'
import { day } from '../../time.ts'
import {
  essay,
  fillIn,
  media,
  multiple,
  numbered,
  ordering,
  reading,
  single,
  trueOrFalse,
  type DemoQuestion,
  type Draft,
  type Scale,
} from './questions.ts'

/** An exam, without what a learner has done in it. */
export type DemoExam = Omit<ExamUserRecord, 'examRecord' | 'examRegist' | 'examedTimes' | 'signUp'> &
  Pick<
    PaperAnswer,
    | 'paperShowRule'
    | 'paperSortRule'
    | 'isAllowSwitch'
    | 'allowSwitchTimes'
    | 'passScore'
    | 'isPermitViewCode'
  > & {
    duration: number
    joinPersonTime: number
    /**
     * In the order of the paper, with the right answers still in them; routes strip these before a
     * running attempt gets the paper.
     */
    questions: DemoQuestion[]
    /** Its codes, where it has some. */
    accessSecret?: string
    personalCode?: string
    /** Each learner's questions and options stand in an order of their own. */
    isShuffled?: boolean
    /** What every learner has done in it before they first look. */
    past?: Past
  }

/**
 * In the stories below, signUpStatus 1 goes with a sign-up that waits for review, 2 with an
 * accepted one and 3 with a refused one. The attempts stand in the order in which they were made.
 */
export type Past = {
  signUpStatus?: number
  attempts?: {
    /** How many questions were answered wrong, the first ones; the others were right. */
    mistakes?: number
    isUnderWay?: boolean
    isInProcess?: boolean
    isReset?: boolean
    /** By the question's place on the paper: what the platform can't judge waits for a teacher. */
    answers?: Record<string, string>
  }[]
}

/** Every paper is worth a hundred points. */
type Paper = { drafts: Draft[]; scale: Scale }

/**
 * The order matters, because a past attempt's mistakes fall on the first questions. Moving a
 * question changes what those attempts score, and also which question an id means, since ids
 * follow from the place.
 */
const safetyQuestions = [
  single('油锅起火时，首先应该怎么做？', 1, '用水浇灭', '关火并盖上锅盖', '端到室外', '打开窗户'),
  single('火警电话是多少？', 2, '110', '120', '119', '122'),
  trueOrFalse('火灾时可以乘电梯逃生。', false),
  trueOrFalse('灭火器的指针在绿色区域说明压力正常。', true),
  multiple('下列哪些属于初期火灾的处置？', [0, 1, 3], '呼叫同事', '使用灭火器', '返回取财物', '拨打火警电话'),
]
/**
 * Adds up to a hundred: two single choices at 20, two true-or-false at 15 and one multiple choice
 * at 30. Adding or dropping a question means changing the scale as well.
 */
const safetyPaper: Paper = {
  drafts: safetyQuestions,
  scale: { [questionTypes.single]: 20, [questionTypes.multiple]: 30, [questionTypes.trueOrFalse]: 15 },
}

/**
 * The last safety question, a multiple choice, gives way to another multiple choice, so the scale
 * still yields a hundred points.
 */
const withMap: Paper = {
  ...safetyPaper,
  drafts: [
    ...safetyQuestions.slice(0, -1),
    multiple(
      '按三楼疏散路线图，哪些做法是对的？<br><img src="app/files/file-map/escape-map.jpg" width="960">',
      [0, 2],
      '走最近的安全出口',
      '乘电梯下楼',
      '到集合点报到',
      '先回座位拿包',
    ),
  ],
}

/**
 * The five safety questions take places 1 to 5, so the film is 6, the ordering 7, the blanks 8,
 * the essay 9 and the reading 10, with parts 10-1 to 10-3. The past answers of exam-to-mark are
 * keyed by these places and have to move along when a question is put in or taken out.
 */
const everyTypeQuestions = [
  ...safetyQuestions,
  single(
    `看完短片，第一步是什么？${media('file-low-definition', 'mp4')}`,
    0,
    '提起灭火器',
    '拔下保险销',
    '压下手柄',
  ),
  ordering('排出使用灭火器的顺序。', [2, 0, 1, 3], '拔下保险销', '对准火焰根部', '提起灭火器', '压下手柄'),
  fillIn('干粉灭火器的有效喷射距离约为 () 米，应每 () 检查一次。', '3 至 5；月'),
  essay(
    '请说明你所在门店的疏散路线，可以附上照片。',
    '答到以下三点即可：\n1. 从最近的安全出口离开\n2. 不乘电梯\n3. 到停车场东侧集合',
  ),
  reading(
    `听一段顾客来电，回答问题。${media('file-sound-only', 'mp3')}`,
    single('顾客最在意的是什么？', 1, '价格', '送达时间', '包装'),
    multiple('客服做对了哪些？', [0, 2], '先道歉', '打断顾客', '给出明确时间'),
    essay('如果是你，会怎样结束这通电话？', '复述承诺，感谢来电。'),
  ),
]

/**
 * The reading has no entry of its own, as it is worth the sum of its parts: 5 + 10 + 15 = 30. The
 * whole paper is four single choices (20), two multiple (20), two true-or-false (10), blanks (10),
 * ordering (10) and two essays (30), parts included, which makes a hundred.
 */
const everyType: Paper = {
  drafts: everyTypeQuestions,
  scale: {
    [questionTypes.single]: 5,
    [questionTypes.multiple]: 10,
    [questionTypes.trueOrFalse]: 5,
    [questionTypes.blanks]: 10,
    [questionTypes.essay]: 15,
    [questionTypes.ordering]: 10,
  },
}

const topics = ['灭火器', '疏散通道', '配电箱', '易燃物品', '应急照明', '消防栓', '叉车', '高处作业']
/**
 * In every run of five, three are single choices, then comes a true-or-false and then a multiple
 * choice: 120, 40 and 40 in all.
 */
const twoHundredQuestions = Array.from({ length: 200 }, (_, index) => {
  const topic = topics[index % topics.length]!
  // The place goes up by one after each round of the eight topics: index 0 to 7 is 1, index 8 is 2
  // and index 199 is 25. Topic and place together therefore differ for each question.
  const place = `第 ${Math.floor(index / topics.length) + 1} 区`
  // Even indexes are true: index 3 gives a false statement, index 8 a true one.
  if (index % 5 === 3) return trueOrFalse(`${place}的${topic}每月至少检查一次。`, index % 2 === 0)
  if (index % 5 === 4) {
    return multiple(`检查${place}的${topic}时要看什么？`, [0, 2], '外观', '价格', '有效期', '颜色是否好看')
  }
  // The right option moves with the index, so index 5 has option 1 and index 6 has option 2.
  return single(`${place}的${topic}由谁负责？`, index % 4, '安全员', '店长', '当班同事', '保安')
})

/**
 * 200 questions at half a point make a hundred. Halves do no harm to the sums, since numbered
 * stores hundredths, here 50 for each question.
 */
const twoHundred: Paper = {
  drafts: twoHundredQuestions,
  scale: { [questionTypes.single]: 0.5, [questionTypes.multiple]: 0.5, [questionTypes.trueOrFalse]: 0.5 },
}

/**
 * Whatever a story leaves out comes from createExams; without a paper of its own it gets the
 * safety paper.
 */
type Story = Partial<DemoExam> & { id: string; name: string; paper?: Paper }

/**
 * Read once for the whole module: the dates don't move on while the server runs, however late
 * createExams is called.
 */
const now = Date.now()
const over = { startTime: now - 9 * day, endTime: now - 2 * day }
const later = { startTime: now + 2 * day, endTime: now + 9 * day }
/**
 * On the safety paper the first question is lost, 20 points, which leaves 80, above the default
 * passScore of 60.
 */
const passed = { mistakes: 1 }
/**
 * Here the first three are lost, 20 + 20 + 15, which leaves 45, below 60. Both numbers fit the
 * safety paper only; a story with another paper needs its own count.
 */
const failed = { mistakes: 3 }

/**
 * Values of sourceType for exams opened from somewhere else; the default in createExams is 1.
 */
const [ofCourse, ofPath, ofClass, ofLive] = [2, 3, 4, 5]
/**
 * Replaces the defaults of 3 and 0. It is spread into a story, so a field written after it there
 * still wins.
 */
const ofOthers = { allowExamTimes: 0, paperViewRule: 1 }

/**
 * Ids are used beyond this list: question ids begin with them, the marking route asks for
 * exam-to-mark, and the changeQuestion command offers exam-every-type-1. The position counts as
 * well, since joinPersonTime is worked out from it.
 */
const stories: Story[] = [
  {
    id: 'exam-safety',
    name: '安全知识考试',
    allowExamTimes: 3,
    paperViewRule: 1,
    showAnswerRule: 1,
    credit: 250,
    topic: [{ topicId: 'topic-fire' }, { topicId: 'topic-first-aid' }],
  },
  {
    id: 'exam-service',
    name: '服务规范小测',
    paper: withMap,
    duration: 10,
    paperShowRule: 1,
    allowExamTimes: 0,
    paperViewRule: 1,
  },
  {
    id: 'exam-every-type',
    name: '门店综合考核（全部题型）',
    paper: everyType,
    isShuffled: true,
    paperSortRule: 3,
    allowExamTimes: 0,
    paperViewRule: 1,
    showAnswerRule: 1,
    examNotes: '<p>请独立完成。<strong>问答题可以附上照片。</strong></p>',
  },
  {
    id: 'exam-two-hundred',
    name: '年度安全大考（200 题）',
    paper: twoHundred,
    duration: 120,
    allowExamTimes: 0,
  },
  {
    id: 'exam-guarded',
    name: '内审员资格考试',
    paper: everyType,
    accessSecret: 'orvane',
    personalCode: '123',
    isPermitViewCode: 1,
    isAllowSwitch: 1,
    allowSwitchTimes: 2,
    faceMode: 1,
    faceFailedRule: 1,
    faceLimitTimes: 3,
    companySupport: true,
    examNotes:
      '<h5>考生须知</h5><ol><li>考试 60 分钟，<s>15:00</s> 16:00 前交卷。</li><li>考试期间请保持在本页面，切屏超过两次将自动交卷。</li></ol>' +
      '<table border="1"><tr><th>题型</th><th>分值</th></tr><tr><td>选择题</td><td>40</td></tr><tr><td>问答题</td><td>60</td></tr></table>',
    allowExamTimes: 0,
  },
  {
    id: 'exam-photo',
    name: '仓库叉车年度复核（拍照考试）',
    allowExamTimes: 0,
    faceMode: 2,
    faceFailedRule: 0,
    faceLimitTimes: 2,
    companySupport: true,
  },
  {
    id: 'exam-sign-up',
    name: '内训师认证考试（报名需审核）',
    needApplicant: 1,
    needFillOutInfo: 1,
    applicantNeedAudit: 1,
    credit: 400,
    topic: [{ topicId: 'topic-lead' }],
    examNotes: '<p>报名后由人力资源部审核，通常一个工作日内有结果。</p>',
  },
  // The learner's paper waits for `teacher` at /activity/exam-markpaper/exam-to-mark-learner-1.
  {
    id: 'exam-to-mark',
    name: '门店主管竞聘笔试（待评卷）',
    paper: everyType,
    past: {
      attempts: [
        {
          answers: {
            1: '1',
            2: '2',
            8: '5@answer@月',
            9: '从收银台旁的安全出口离开，沿消防通道到停车场东侧集合，由当班主管清点人数。',
            '10-3': '再次致歉，确认送达时间，并留下我的工号。',
          },
        },
      ],
    },
  },

  // The states of the way in, each with the number that the app gives it.
  { id: 'exam-entry-1', name: '急救员考试（可报名）', needApplicant: 1 },
  {
    id: 'exam-entry-2',
    name: '急救员考试（报名待审核）',
    needApplicant: 1,
    applicantNeedAudit: 1,
    past: { signUpStatus: 1 },
  },
  {
    id: 'exam-entry-3',
    name: '急救员考试（已报名，未开考）',
    needApplicant: 1,
    ...later,
    past: { signUpStatus: 2 },
  },
  { id: 'exam-entry-4', name: '下月岗位考试（未开始）', ...later },
  {
    id: 'exam-entry-6',
    name: '收银操作考试（可重考）',
    isRepeat: 0,
    paperViewRule: 1,
    past: { attempts: [failed] },
  },
  {
    id: 'exam-entry-7',
    name: '收银操作考试（已用完次数）',
    paperViewRule: 1,
    allowExamTimes: 1,
    past: { attempts: [failed] },
  },
  {
    id: 'exam-entry-8',
    name: '陈列标准考试（考后公布）',
    paperViewRule: 0,
    allowExamTimes: 1,
    past: { attempts: [passed] },
  },
  {
    id: 'exam-entry-10',
    name: '叉车考试（报名未开始）',
    needApplicant: 1,
    applicantStartTime: now + day,
    applicantEndTime: now + 2 * day,
  },
  { id: 'exam-entry-12', name: '旧版制度考试（已撤销）', status: 1 },
  { id: 'exam-entry-13', name: '上季度制度考试（已结束）', ...over },
  // Whoever looks around for an hour finds it still under way.
  {
    id: 'exam-entry-14',
    name: '会员服务考试（进行中）',
    duration: 120,
    past: { attempts: [{ isUnderWay: true }] },
  },
  {
    id: 'exam-entry-15',
    name: '叉车考试（报名已截止）',
    needApplicant: 1,
    applicantStartTime: now - 2 * day,
    applicantEndTime: now - day,
  },
  {
    id: 'exam-entry-17',
    name: '投诉处理考试（系统处理中）',
    past: { attempts: [{ isInProcess: true }] },
    allowExamTimes: 1,
  },
  { id: 'exam-entry-18', name: '盘点流程考试（已重置）', past: { attempts: [{ isReset: true }] } },
  {
    id: 'exam-entry-20',
    name: '促销规则考试（考后公布，可重考）',
    paperViewRule: 0,
    past: { attempts: [failed] },
  },
  { id: 'exam-entry-22', name: '急救员考试（报名被拒）', needApplicant: 1, past: { signUpStatus: 3 } },
  {
    id: 'exam-entry-23',
    name: '热线话术考试（多次参加）',
    paperViewRule: 1,
    allowExamTimes: 5,
    past: { attempts: [failed, failed] },
  },
  {
    id: 'exam-entry-24',
    name: '热线话术考试（多次，次数用完）',
    paperViewRule: 1,
    allowExamTimes: 2,
    past: { attempts: [failed, passed] },
  },
  {
    id: 'exam-entry-26',
    name: '上季度销售考试（可看成绩）',
    paperViewRule: 1,
    ...over,
    past: { attempts: [passed] },
  },
  { id: 'exam-entry-28', name: '新品知识考试（试卷同步中）', status: 7 },
  { id: 'exam-entry-29', name: '新品知识考试（未配置试题）', paperClass: undefined },
  { id: 'exam-entry-pc', name: '财务系统考试（仅限电脑）', clientType: 1 },

  // Enough that no list shows all running exams at once.
  ...Array.from({ length: 40 }, (_, index): Story => ({
    id: `exam-quiz-${index + 1}`,
    name: `每日一练 · 第 ${index + 1} 期`,
    startTime: now - (index + 2) * day,
  })),
  // Those that belong to something else: they are opened there, and stand in no list of exams.
  { id: 'exam-first-week', name: '入职安全考试', sourceType: ofCourse, ...ofOthers },
  { id: 'exam-newcomer', name: '上岗安全考试', sourceType: ofPath, ...ofOthers },
  { id: 'exam-of-path', name: '服务细节小测', sourceType: ofPath, ...ofOthers, duration: 10 },
  { id: 'exam-lead', name: '班组安全考试', sourceType: ofClass, ...ofOthers },
  { id: 'exam-lead-quiz', name: '随堂小测', sourceType: ofClass, ...ofOthers, duration: 10 },
  { id: 'exam-lead-final', name: '结业考试', sourceType: ofClass, ...ofOthers, startTime: now + 9 * day },
  {
    id: 'exam-lead-retake',
    name: '结业考试（补考）',
    sourceType: ofClass,
    ...ofOthers,
    startTime: now + 20 * day,
  },
  { id: 'exam-first-aid', name: '急救员考核', sourceType: ofClass, ...ofOthers, paper: everyType },
  {
    id: 'exam-autumn',
    name: '团队管理结业考试',
    sourceType: ofClass,
    ...ofOthers,
    startTime: now - 70 * day,
    endTime: now - 60 * day,
    past: { attempts: [passed] },
  },
  { id: 'exam-live', name: '服务用语小测', sourceType: ofLive, ...ofOthers, duration: 10 },
]

/**
 * Each call builds new question objects through numbered, so a changedAt set on one of them
 * doesn't reach the drafts, which several exams share.
 */
export function createExams(): DemoExam[] {
  // The story is spread after the defaults and wins even with an explicit undefined, which is how
  // exam-entry-29 ends up without a paperClass. The questions come last, so no story can replace
  // them. joinPersonTime falls by 11 with each place, from 420 to 13 at index 37, and stays at 12
  // from index 38 on.
  return stories.map(({ paper = safetyPaper, ...story }, index) => ({
    joinPersonTime: Math.max(12, 420 - index * 11),
    sourceType: 1,
    type: 1,
    status: 3,
    startTime: now - day,
    endTime: now + 30 * day,
    duration: 30,
    allowExamTimes: 3,
    isRepeat: 1,
    paperViewRule: 0,
    showAnswerRule: 2,
    paperShowRule: 2,
    paperClass: { id: `paper-${story.id}` },
    applicantStartTime: now - day,
    applicantEndTime: now + 20 * day,
    passScore: 60,
    isSetAccessSecret: !!story.accessSecret,
    isSetPersonalCode: !!story.personalCode,
    ...story,
    questions: numbered(story.id, paper.drafts, paper.scale),
  }))
}
