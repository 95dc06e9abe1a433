/*
 * Holds the wording of the personal centre in Chinese and English, under the same keys.
 * `hasOpenTasks` begins with a comma in both languages, because it continues a sentence that
 * something else has begun.
 */
import { defineTexts } from '@/commons/texts'

export const centreTexts = defineTexts({
  zh: {
    signIn: '点击登录',
    management: '管理主页',
    // A function, so that each language decides where the name stands: `grade('3')` gives `积分等级
    // 3`.
    grade: (name: string) => `积分等级 ${name}`,
    rules: '积分规则',

    thisYear: '今年的学习',
    /** More than there are to spend, once some were. */
    points: '获得积分',
    classHours: '学时',
    studyHours: '学习时长(小时)',
    credits: '学分',

    hasOpenTasks: '，有待完成的任务',
    start: '去完成',
    noOpenTasks: '暂无待完成的任务',

    needsNetwork: '当前无网络，联网后即可查看',
    noNetwork: '暂无网络',
  },
  en: {
    signIn: 'Sign in',
    management: 'Management',
    grade: (name) => `Grade ${name}`,
    rules: 'How points are earned',

    thisYear: 'Your year',
    points: 'Points earned',
    classHours: 'Class hours',
    studyHours: 'Hours studied',
    credits: 'Credits',

    hasOpenTasks: ', some tasks are open',
    start: 'Start',
    noOpenTasks: 'No open tasks',

    needsNetwork: 'You can see this once you are online again',
    noNetwork: 'No connection available',
  },
})
