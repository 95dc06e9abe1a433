import { defineTexts } from '@/commons/texts'

/** What the mall and the firm announce. */
export const noticeTexts = defineTexts({
  zh: {
    noticeListTitle: '商城公告',
    noticeDetailsTitle: '公告详情',
    profileNotice: '运营公告',
    form: '来自',
    unread: '未读',
  },
  en: {
    noticeListTitle: 'Notice',
    noticeDetailsTitle: 'Details',
    profileNotice: 'Announcements',
    form: 'From',
    unread: 'Unread',
  },
})
