/*
 * Gives the first page of a class its wording, in Chinese under zh and in English under en. Both
 * halves have the same keys, so an entry that is added, renamed or dropped has to change in both.
 * The lists carry no keys, so position is what ties them together: the three trainStage labels
 * line up with the three trainStageDesc texts, and neither list can be reordered alone. Entries
 * that contain a value are functions, since the two languages build their sentences differently.
 */
import { defineTexts } from '@/commons/texts'

/** The first page of a class. */
export const homeStrings = defineTexts({
  zh: {
    // The code is put in as it comes, without a check or a fallback.
    notEntered: (code: string) => `进入班级失败错误码${code}`,
    none: '暂无',
    more: '查看更多',
    period: '培训周期',
    stage: '考评规则',
    trainStage: ['手动考评', '阶段考评', '整体考评'],
    trainStageDesc: [
      '成绩或结业将由班务人员评定',
      '各阶段达标即可取得对应成绩',
      '点击下方学习进度查看学习任务',
    ],

    tools: {
      book: '同学录',
      classDiscuss: '讨论区',
      ranking: '排行榜',
      album: '班级相册',
      vote: '投票',
      classFile: '班级资料',
    },
    voteSuc: '暂不支持您参与培训班投票哦！',

    signup: '签到',
    // Expects a time that is already formatted: '14:00' gives 下一个签到任务为 14:00.
    soonSign: (time: string) => `下一个签到任务为 ${time}`,
    noneOpen: '现在没有签到活动',

    todoTasks: '待办任务',
    noFinish: '目前暂无未完成任务',

    progress: '学习进度',
    stepAssessment: '点击查看各阶段考评情况',
    allAssessment: '点击查看各任务考评情况',
    levels: ['开始', '合格', '优秀'],

    tabTrain: ['今日活动', '阶段列表'],
    newSubject: '今日活动',
    forecast: '活动预告',
    calendar: '课程表',
    noStages: '敬请期待',
    locked: '未解锁',
    unlocked: '已解锁',

    public: '班级公告',
    unread: '班级公告，有未读',
    expand: '展开',
    takeup: '收起',
    from: '公告来源',
    publicTime: '发布时间',
    noPublic: '~暂无公告内容~',
    getIt: '我知道了',
  },
  en: {
    // The parameter gets its type from the context of the defineTexts call; it is written out in
    // the zh half.
    notEntered: (code) => `The class could not be checked. ${code}`,
    none: 'No',
    more: 'More',
    period: 'Period',
    stage: 'Assessment',
    trainStage: ['By the staff', 'Stage by stage', 'Over the whole class'],
    trainStageDesc: ['they decide', 'each stage counts', 'see your progress'],

    tools: {
      book: 'People',
      classDiscuss: 'Discuss',
      ranking: 'Ranking',
      album: 'Photos',
      vote: 'Votes',
      classFile: 'Files',
    },
    voteSuc: 'You are not supported to vote in the training class！',

    signup: 'Attendance',
    soonSign: (time) => `next: ${time}`,
    noneOpen: 'No session is open now',

    todoTasks: 'To do',
    noFinish: 'nothing left',

    progress: 'Progress',
    stepAssessment: 'tap for each stage',
    allAssessment: 'tap for each task',
    levels: ['Start', 'Passed', 'Excellent'],

    tabTrain: ['Today', 'Stages'],
    newSubject: 'Today',
    forecast: 'Coming up',
    calendar: 'Timetable',
    noStages: 'Coming soon',
    locked: 'Locked',
    unlocked: 'Open',

    public: 'Notices',
    unread: 'Notices, some unread',
    expand: 'More',
    takeup: 'Less',
    from: 'From',
    publicTime: 'Published',
    noPublic: 'No notices',
    getIt: 'Got it',
  },
})
