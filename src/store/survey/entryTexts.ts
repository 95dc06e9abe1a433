import { defineTexts } from '@/commons/texts'

/** What a learner reads on the way into a survey, wherever it is opened. */
export const surveyEntryTexts = defineTexts({
  zh: {
    noAccess: '您没有该内容的权限',
    notOpen: (status: string) => `该调研${status}，无法参与`,
    unpublished: '未发布',
    notStarted: '未开始',
    over: '已结束',
    withdrawn: '已撤销',
    notBegun: '该调研未开始，无法参与',
    classClosed: '该班级已结项，无法参与',
  },
  en: {
    noAccess: 'You have no access to this.',
    notOpen: (status: string) => `You can't take part: this survey ${status}.`,
    unpublished: "isn't published",
    notStarted: "hasn't started",
    over: 'has ended',
    withdrawn: 'was withdrawn',
    notBegun: "You can't take part: this survey hasn't started.",
    classClosed: "You can't take part: this class is closed.",
  },
})
