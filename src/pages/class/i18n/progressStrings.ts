/*
 * Words the levels of a class and what is missing for them. In levels and left, the lower level
 * comes first, which is also the order of the lists from requirementRows. The keys of wanted are
 * names of requirement fields, so the field of a row picks its sentence.
 */
import { defineTexts } from '@/commons/texts'

/** What a learner has to reach in a class. */
export const progressStrings = defineTexts({
  zh: {
    levels: ['合格', '优秀'],
    /** What is still missing for each level. */
    left: ['～距离合格还需要完成以下任务哟～', '～距离优秀还需要完成以下任务哟～'],
    byStaff: '成绩或结业将由班务人员评定',
    met: '已完成',
    wanted: {
      mustNum: (count: number) => `完成${count}门必修课程`,
      chooseNum: (count: number) => `完成${count}门选修课程`,
      // Expects whole hours, not the hundredths the platform sends: requirementRows has already
      // turned 1200 into 12, which gives 获取12个必修课时.
      mustCourseHour: (hours: number) => `获取${hours}个必修课时`,
      chooseCourseHour: (hours: number) => `获取${hours}个选修课时`,
      academicMustNum: (count: number) => `完成${count}门必修活动`,
      academicChooseNum: (count: number) => `完成${count}门选修活动`,
    },
  },
  en: {
    levels: ['Passed', 'Excellent'],
    left: ['Still missing to pass', 'Still missing to be excellent'],
    byStaff: 'The class staff decides on grades and completion.',
    met: 'Done',
    wanted: {
      mustNum: (count) => `Required courses: ${count}`,
      chooseNum: (count) => `Elective courses: ${count}`,
      mustCourseHour: (hours) => `Required hours: ${hours}`,
      chooseCourseHour: (hours) => `Elective hours: ${hours}`,
      academicMustNum: (count) => `Required activities: ${count}`,
      academicChooseNum: (count) => `Elective activities: ${count}`,
    },
  },
})
