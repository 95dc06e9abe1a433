import { defineTexts } from '@/commons/texts'

/** The classes that a head teacher runs. */
export const train = defineTexts({
  zh: {
    trainingCycle: '培训周期',
    to: '至',
    companyName: '所属单位',
    implementOrganization: '实施单位',
    teachers: '讲师',
    code: '二维码',
    scan: '扫一扫，进入班级',
    baomingguanli: '报名管理',
    kaoqingguanli: '考勤管理',
    xueyuanguanli: '学员管理',
    vote: '投票',
    finish: '完成',
  },
  en: {
    trainingCycle: 'Dates',
    to: 'to',
    companyName: 'Company',
    implementOrganization: 'Held by',
    teachers: 'Lecturers',
    code: 'QR code',
    scan: 'Scan to open the class',
    baomingguanli: 'Applications',
    kaoqingguanli: 'Attendance',
    xueyuanguanli: 'Trainees',
    vote: 'Votes',
    finish: 'Done',
  },
})
