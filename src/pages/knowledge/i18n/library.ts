/*
 * Supplies the wording of the libraries in Chinese and English. Next to plain texts it has two
 * maps, `names` and `contents`, with the same six keys, and three functions that build a text
 * around a value. A new library needs an entry in both maps of both languages.
 */
import { defineTexts } from '@/commons/texts'

/** The libraries: their lists, their teachers and the projects in a list. */
export const libraryStrings = defineTexts({
  zh: {
    names: {
      information: '信息库',
      knowledge: '知识库',
      cases: '案例库',
      courseware: '课件库',
      teachers: '师资库',
      projects: '项目库',
    },
    /** What a library holds, in one word: its catalogue is called by it. */
    contents: {
      information: '信息',
      knowledge: '知识',
      cases: '案例',
      courseware: '课件',
      teachers: '师资',
      projects: '项目',
    },
    notAllowed: '您暂无浏览权限！',

    // Expects an entry of `contents`, not of `names`: '知识' gives '知识目录'.
    catalogue: (content: string) => `${content}目录`,
    source: '来源',
    // Brings its own colon, while `source` is the bare word for a label.
    sourceOf: (name: string) => `来源：${name}`,
    released: (time: string) => `发布日期：${time}`,

    groupTeachers: '集团培训师资',
    companyTeachers: '子公司培训师资',
    teacherOrganization: '讲师机构',
    teacherLevel: '讲师级别',
    insider: '内部讲师',
    outsider: '外部讲师',

    projectCatalogue: '所属目录',
    supplier: '供应商',

    teacherPage: '讲师主页',
    aboutTeacher: '讲师简介',
    onlineCourses: '在线课程',
    attainableCourses: '可授课程',
    courseCategory: '授课类别',
    courseScope: '授课范围',
    aboutCourse: '课程简介',
  },
  en: {
    names: {
      information: 'News',
      knowledge: 'Know-how',
      cases: 'Cases',
      courseware: 'Courseware',
      teachers: 'Lecturers',
      projects: 'Projects',
    },
    contents: {
      information: 'News',
      knowledge: 'Know-how',
      cases: 'Cases',
      courseware: 'Courseware',
      teachers: 'Lecturers',
      projects: 'Projects',
    },
    notAllowed: 'This library isn’t open to you yet.',

    // Leaves out the content that the Chinese text is built from. A function with fewer parameters
    // still fits the type, so callers pass it in either language.
    catalogue: () => 'Topics',
    source: 'From',
    sourceOf: (name) => `From ${name}`,
    // The time stands alone here, without the label that Chinese puts before it.
    released: (time) => time,

    groupTeachers: 'Group',
    companyTeachers: 'Companies',
    teacherOrganization: 'Unit',
    teacherLevel: 'Level',
    insider: 'In-house',
    outsider: 'External',

    projectCatalogue: 'Topics',
    supplier: 'Supplier',

    teacherPage: 'Lecturer',
    aboutTeacher: 'About the lecturer',
    onlineCourses: 'Online courses',
    attainableCourses: 'Can teach',
    courseCategory: 'Category',
    courseScope: 'For',
    aboutCourse: 'About the course',
  },
})
