import { messageBoxWords } from '@/commons/i18n/messageBox'

export const zh = {
  courseTopNew: '最新',
  courseTopHot: '最热',
  courseTopPraise: '好评',
  courseAll: '全部课程',
  cLoading: '加载中...',
  coursePageTitle: '课程详情',
  videoPlay: '播放视频',
  audioPlay: '播放音频',
  courseInfo: {
    relatedCourse: '相关课程',
    description: '简介',
    releaseOrg: '发布部门',
    releaseTime: '发布时间',
    evaluate: '评论',
    score: '评分',
    assess: '查看评分',
    notBegun: '开始学习之后才可以评分',
    rule: '完成规则',
  },
  course: {
    about: '简介',
    catalog: '章节目录',
    discussion: '讨论区',
    /** Done, and all of them. */
    done: '已学完 {0}/{1} 节',
    empty: '课程还没有添加章节',
    points: '{0}分',
    attachments: '附件',
    lecturer: '授课讲师',
    nextBatch: '换一批',
    notPlayable: '课件暂时打不开，请重试，或先学习其他章节',
    tryAgain: '重试',
    saving: '正在保存学习进度…',
    rejected: '被驳回',
    locked: '未解锁',
    /** Between the two conditions of a rule. */
    and: '，',
  },
  courseChapterStudyTips: '请您先完成前一章课程！',
  courseSectionStudyTips: '请您先完成前一节课程！',
  download: {
    open: '缓存',
    title: '缓存课程',
    all: '全部缓存',
    chosen: '缓存 ({0})',
    isAllKept: '已下载全部内容',
    nothingChosen: '请选择下载内容',
    notBegun: '开始学习之后才可以缓存课程',
    failed: '有 {0} 节暂时无法缓存，请稍后重试',
  },

  /** One device at a time, and a limit of learners at once. */
  device: {
    displacing: '您已打开新的课程页面进行学习，旧页面将为您暂停播放！',
    displaced: '您已打开新的课程详情页，现将为您跳到课程详情页！',
    elsewhere: '您已在其他终端登录学习',
    goOn: '（点击目录，可继续学习）',
    full: '当前正在观看课件人数已达上限，请您稍后再进行课程学习。',
  },
  take: '选修',
  compulsory: '必修',

  tips: {
    ...messageBoxWords.zh,
    msg4: '对不起，文档类型不支持在App中打开',
    msg10: '本节课件还未完成学习，是否重新播放',
    howTimeCounts: '学习时长按实际时间计算，需达到总时长的{0}%',
    howOpeningCounts: '需打开满{0}秒才算完成',
    // For a learner who has not moved for a while
    hangcoursemsg0: '咚咚咚，还在吗？',
    hangcoursemsg1: '课程非常精彩，千万不要错过哦',
    hangcoursemsg2: '嗨，别走神哦~',
    hangcoursemsg3: '失之毫厘谬以千里，别让分心影响成长',
    hangcoursemsgbtn0: '还在',
    hangcoursemsgbtn1: '好的',
    nextSection: '播放下一节',
    playAgain: '重新播放',
  },
  toast: {
    msg10: '保存到相册！',
  },

  /** When a section, a chapter and the course count as finished. */
  rule: {
    title: '学习规则',
    tit: '课件完成规则',
    rule1: {
      name: '音视频',
      val1: '学习时长需达到音视频总时长的',
      val2: '播放进度为音视频总进度的',
    },
    rule2: { name: 'H5', val: '课件中配置的规则而定' },
    rule3: { name: '考试', val: '参与考试后提交考卷或考试及格' },
    rule4: { name: '调研', val: '参与调研后提交问卷' },
    rule5: { name: '评估', val: '参与评估提交问卷' },
    rule6: { name: '作业', val: '提交作业后通过评审' },
    rule7: { name: 'EPUB电子书／URL／图文／文档', val: '打开后{time}秒' },
    chapters: { title: '章节完成规则', type1: '普通课程', type2: '章节课程' },
    learnSequence: { name1: '是否按顺序完成学习', name2: '按节点顺序完成学习', val1: '是', val2: '否' },
    confirm: '确认',
  },

  pendingReview: '待评审',
}
