import { defineTexts } from '@/commons/texts'

/** The page of whoever leads people, teaches or decides. */
export const managementTexts = defineTexts({
  zh: {
    title: '管理主页',
    ownPage: '个人主页',
    tabs: { lecturer: '讲师', expert: '专家', supervisor: '主管', approver: '审批', headTeacher: '班务' },
    noRole: '您目前没有管理角色',
  },
  en: {
    title: 'Management',
    ownPage: 'My page',
    tabs: {
      lecturer: 'Lecturer',
      expert: 'Expert',
      supervisor: 'Team',
      approver: 'Approvals',
      headTeacher: 'Classes',
    },
    noRole: 'You have no management role at the moment.',
  },
})
