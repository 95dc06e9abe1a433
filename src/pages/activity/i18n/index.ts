/*
 * Holds the Chinese and English wording of the activity screens under the same keys. Much of it is
 * picked by number, so positions carry meaning: the place of a tab in `actTabs` is sent as
 * `searchStatus`, and `finishStatus` and `iscompulsory` are read by the platform's 0 or 1. A new
 * entry in the middle of such a list would shift the meaning of those after it. Texts with a value
 * inside are functions, as each language puts the value in its own place.
 */
import { shortNumber } from '@/commons/filters'
import { counted, defineTexts } from '@/commons/texts'

/** What is on: the activity page and the lists of classes, exams, surveys and live broadcasts. */
export const activityStrings = defineTexts({
  zh: {
    title: '活动',
    tabs: ['最近活动', '往期回顾'],
    running: '正在进行',
    comingUp: '即将开始',
    begins: (time: string) => `${time} 开始`,
    kinds: { class: '班级', live: '直播', exam: '考试', research: '调研', outsideActivity: '外部' },
    /** What to do with an activity that runs. */
    enter: '进入',
    watch: '观看',

    act: {
      actTabs: ['全部', '正在进行', '即将开始', '往期回顾'],
      classTabs: ['全部', '正在进行', '已结束'],
      courseClass: ['已参与班级', '可参与班级'],
      toOffered: '看看可参与的班级',
      act_type: { 1: '班级', 2: '直播', 3: '考试', 4: '调研', 5: 'Mooc', 6: '外部' },
      // The count is shortened before it enters the sentence, so callers pass the plain number.
      joinNumber: (count: number) => `${shortNumber(count)}人参加`,
      examListPageTitle: '考试',
    },
    classList: {
      pageTitle: '班级',
      classStartTime: '开班时间：',
      courseStartTime: '开课时间：',
      completionStatus: '完成状态：',
      finishStatus: ['未完成', '已完成'],
    },
    res: {
      research: '调研',
      assess: '评估',
      notBegun: '未开始',
      running: '进行中',
      over: '已结束',
      activityNoBegin: '活动尚未开始',
      iscompulsory: ['选', '必'],
    },
    gensee: {
      pageTitle: '直播',
      status: { 0: '未发布', 1: '预告', 2: '进行', 3: '结束', 4: '回顾' },
    },
  },
  en: {
    title: 'Activities',
    tabs: ['Now and next', 'Past'],
    running: 'Now',
    comingUp: 'Coming up',
    // The time stands last here but first in Chinese, so callers must not join the parts
    // themselves. The parameter takes its type from the Chinese function.
    begins: (time) => `Starts ${time}`,
    kinds: { class: 'Class', live: 'Live', exam: 'Exam', research: 'Survey', outsideActivity: 'Other site' },
    enter: 'Open',
    watch: 'Watch',

    act: {
      actTabs: ['All', 'In progress', 'Coming up', 'Past'],
      classTabs: ['All', 'In progress', 'Ended'],
      courseClass: ['My classes', 'Open to me'],
      toOffered: 'Find a class to join',
      act_type: { 1: 'Class', 2: 'Live', 3: 'Exam', 4: 'Survey', 5: 'MOOC', 6: 'Other site' },
      // English needs a noun that fits the number, which `counted` takes care of; the Chinese text
      // is the same for one and for many.
      joinNumber: (count) => counted(shortNumber(count), 'participant'),
      examListPageTitle: 'Exams',
    },
    classList: {
      pageTitle: 'Classes',
      classStartTime: 'Class starts: ',
      courseStartTime: 'Course starts: ',
      completionStatus: 'Your progress: ',
      finishStatus: ['Unfinished', 'Finished'],
    },
    res: {
      research: 'Surveys',
      assess: 'Evaluations',
      notBegun: 'Not started',
      running: 'In progress',
      over: 'Ended',
      activityNoBegin: 'This hasn’t started yet.',
      iscompulsory: ['Elective', 'Required'],
    },
    gensee: {
      pageTitle: 'Live broadcasts',
      status: { 0: 'Not published', 1: 'Coming up', 2: 'Live', 3: 'Ended', 4: 'Recording' },
    },
  },
})
