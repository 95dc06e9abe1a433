import { defineTexts } from '@/commons/texts'

const months = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
]
const weekdays = ['Sunday', 'Monday', 'Tuesday', 'Wednesday', 'Thursday', 'Friday', 'Saturday']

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
    next: '接下来',
    lecturers: (names: string[]) => `讲师 ${names.join('、')}`,
    classroom: (place: string) => `教室 ${place}`,
    scanCourseware: '查看课件',
    noActivity: '今日暂无活动',
    noSubject: '敬请期待',

    courseware: '课件',

    calendar: '课程表',
    weekdays: ['日', '一', '二', '三', '四', '五', '六'],
    month: (year: number, month: number) => `${year}年${month}月`,
    /** Of a day; a week begins with Sunday, 0. */
    dayName: (month: number, day: number, weekday: number) =>
      `${month}月${day}日 周${'日一二三四五六'[weekday]}`,
    today: '今天',
    hasActivities: '有活动',
    earlierWeek: '上一周',
    laterWeek: '下一周',
    freeDay: '这一天没有活动',
    nextDay: (day: string) => `看看${day}`,

    todo: '任务清单',
    anyStatus: '全部状态',
    anyType: '全部类型',
    allTasks: '查看全部任务',

    tranningCycle: '培训周期',
    tranningAddress: '培训地址',
    shiftAttendants: '班务人员',
    call: (name: string) => `打电话给${name}`,
    showMore: '展开全部',
    takeup: '收起',
    classinfoTarget: '培训目标',
    classinfoContent: '培训内容',
    classinfoObject: '培训对象',
  },
  en: {
    lesson: 'Lesson',
    obligatory: 'Required',
    elective: 'Elective',
    finished: 'Done',
    notfinished: 'To do',
    running: 'In progress',
    next: 'Next',
    lecturers: (names) => `With ${names.join(', ')}`,
    classroom: (place) => `Room: ${place}`,
    scanCourseware: 'Courseware',
    noActivity: 'Nothing is on today',
    noSubject: 'To be announced',

    courseware: 'Courseware',

    calendar: 'Timetable',
    weekdays: ['Sun', 'Mon', 'Tues', 'Wed', 'Thurs', 'Fri', 'Sat'],
    month: (year, month) => `${months[month - 1]} ${year}`,
    dayName: (month, day, weekday) => `${weekdays[weekday]}, ${day} ${months[month - 1]}`,
    today: 'Today',
    hasActivities: 'has activities',
    earlierWeek: 'Week before',
    laterWeek: 'Week after',
    freeDay: 'Nothing is on that day',
    nextDay: (day) => `See ${day}`,

    todo: 'Tasks',
    anyStatus: 'Any status',
    anyType: 'Any type',
    allTasks: 'Show all tasks',

    tranningCycle: 'When',
    tranningAddress: 'Where',
    shiftAttendants: 'Class staff',
    call: (name) => `Call ${name}`,
    showMore: 'Show all',
    takeup: 'Show fewer',
    classinfoTarget: 'Goals',
    classinfoContent: 'Contents',
    classinfoObject: 'For whom',
  },
})
