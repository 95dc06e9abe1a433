/*
 * Translates numeric codes for activities, sections and states into words. Activities and sections
 * are numbered separately, so a code must be looked up in its own table: homework is 5 among the
 * activityTypes but 2 among the sectionTypes, and 4 means a live session in one and a make-up exam
 * in the other.
 */
import { defineTexts } from '@/commons/texts'

/** What a class has its learners do. */
export const taskStrings = defineTexts({
  zh: {
    activityTypes: {
      0: '面授课程',
      1: '考试',
      2: '评估',
      3: '调研',
      4: '直播',
      5: '作业',
      6: '其他',
      7: '考核考试',
      8: '在线课程',
      9: '补考',
    },
    sectionTypes: { 1: '考试', 2: '作业', 3: '评估', 4: '补考' },
    states: { 1: '未开始', 2: '未完成', 3: '已完成' },
    from: (activity: string) => `来源：${activity}`,
  },
  en: {
    activityTypes: {
      0: 'Lesson',
      1: 'Exam',
      2: 'Evaluation',
      3: 'Survey',
      4: 'Live',
      5: 'Homework',
      6: 'Other',
      7: 'Final exam',
      8: 'Course',
      9: 'Make-up exam',
    },
    sectionTypes: { 1: 'Exam', 2: 'Homework', 3: 'Evaluation', 4: 'Make-up exam' },
    states: { 1: 'Not started', 2: 'To do', 3: 'Done' },
    from: (activity) => `Part of: ${activity}`,
  },
})
