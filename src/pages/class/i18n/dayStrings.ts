import { defineTexts } from '@/commons/texts'

/** What is on in a class, day by day and stage by stage. */
export const dayStrings = defineTexts({
  zh: {
    /** The kind of an activity that takes place in a room. */
    lesson: '面授',
    obligatory: '必修',
    elective: '选修',
    finished: '已完成',
    notfinished: '未完成',
    running: '进行中',
    startsIn: (left: string) => `${left}后开始`,
    lecturers: (names: string[]) => `讲师 ${names.join('、')}`,
    classroom: (place: string) => `教室 ${place}`,
    courseHour: (hours: number) => `${hours}学时`,
    scanCourseware: '查看课件',
    noActivity: '今日暂无活动',
    noSubject: '敬请期待',

    courseware: '课件',
    notSupported: 'APP端不支持该文件,请到PC端操作',
    getFileFailed: '文件转换失败,请到pc查看',
  },
  en: {
    lesson: 'Lesson',
    obligatory: 'Compulsory',
    elective: 'Elective',
    finished: 'Done',
    notfinished: 'To do',
    running: 'On now',
    startsIn: (left) => `in ${left}`,
    lecturers: (names) => `With ${names.join(', ')}`,
    classroom: (place) => `Room: ${place}`,
    courseHour: (hours) => `${hours} class hours`,
    scanCourseware: 'Courseware',
    noActivity: 'Nothing is on today',
    noSubject: 'To be announced',

    courseware: 'Courseware',
    notSupported: 'The format of file is not available in mobile app, please view it via PC',
    getFileFailed: 'This file can’t be shown here. Please open it on a computer.',
  },
})
