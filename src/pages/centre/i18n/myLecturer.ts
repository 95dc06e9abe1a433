import { defineTexts } from '@/commons/texts'

/** The member as a lecturer. */
export const myLecturer = defineTexts({
  zh: {
    pageTitle: '我是讲师',
    class: '授课班级',
    record: '授课记录',
    totalCourseTime: '累计课时',
    averSatisfaction: '平均满意度',
    noContent: '还没有简介，点击填写',
    noData: '暂无',
    edit: '编辑简介',

    className: '班级名称',
    address: '授课地点',
    time: '开始时间',
    orgName: '主办单位',
    implementOrgName: '实施单位',
    satisfaction: '满意度',
    vote: '投票',

    editTitle: '编辑简介',
    finish: '完成',
    desc: '介绍您的经历和擅长的主题',
    editSuccess: '简介已保存',
    notNull: '简介不能为空',
    editTips: '简介最多1000字',
  },
  en: {
    pageTitle: 'Lecturer',
    class: 'Classes',
    record: 'Record',
    totalCourseTime: 'Hours taught',
    averSatisfaction: 'Satisfaction',
    noContent: 'No introduction yet. Tap to write one.',
    noData: 'None',
    edit: 'Edit introduction',

    className: 'Class',
    address: 'Place',
    time: 'Begins',
    orgName: 'Organised by',
    implementOrgName: 'Held by',
    satisfaction: 'Satisfaction',
    vote: 'Votes',

    editTitle: 'Edit introduction',
    finish: 'Done',
    desc: 'What you have done, and what you like to teach',
    editSuccess: 'Your introduction has been saved',
    notNull: 'Please write something first',
    editTips: 'An introduction has 1,000 characters at most',
  },
})
