import { defineTexts } from '@/commons/texts'

export const certTexts = defineTexts({
  zh: {
    tabItem: ['全部', '课程', '专题', '班级', '考试'],
    laiyuan: '来源',
    from: { course: '课程', subject: '专题', class: '班级', exam: '考试' },
    issued: '签发日期',
    until: '有效期至',
    forever: '永久',
    getModuleFail: '证书暂时打不开，请稍后再试',
    getInfoFail: '证书信息没有读到，请稍后再试',
    wayOn: '去看看课程',
    close: '关闭证书',
  },
  en: {
    tabItem: ['All', 'Courses', 'Paths', 'Classes', 'Exams'],
    laiyuan: 'For',
    from: { course: 'a course', subject: 'a learning path', class: 'a class', exam: 'an exam' },
    issued: 'Issued',
    until: 'Valid until',
    forever: 'no end',
    getModuleFail: 'This certificate can’t be opened now. Please try again later.',
    getInfoFail: 'Parts of the certificate could not be read. Please try again later.',
    wayOn: 'Find a course',
    close: 'Close the certificate',
  },
})
