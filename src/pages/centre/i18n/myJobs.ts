import { defineTexts } from '@/commons/texts'

/** What a job asks for, and how far the member is. */
export const myJobs = defineTexts({
  zh: {
    job: '我的岗位',
    jobProgress: '岗位晋升',
    jobName: '当前岗位',
    jobInstructions: '岗位说明书',
    competencyModel: '能力模型',
    noDatas: '暂无说明',
    learnRequire: '学习要求',
    done: (done: number, all: number) => `已完成 ${done}/${all}`,
    /** By `businessType`; what is no course is a path. */
    businessType: ['专题', '课程'],
    isRequiredType: ['选修', '必修'],
    noJobInstructions: '该岗位暂无说明书',
  },
  en: {
    job: 'My position',
    jobProgress: 'Next steps',
    jobName: 'Your position',
    jobInstructions: 'Position manual',
    competencyModel: 'What it takes',
    noDatas: 'No description yet',
    learnRequire: 'What to study',
    done: (done, all) => `${done} of ${all} done`,
    businessType: ['Learning path', 'Course'],
    isRequiredType: ['Elective', 'Required'],
    noJobInstructions: 'This position has no manual yet.',
  },
})
