import { defineTexts } from '@/commons/texts'

/** Words around judging and one's own competitions that the platform has no text for. */
export const judgingTexts = defineTexts({
  zh: {
    state: '状态',
    find: '去看看赛事',
    confirm: '确认',
    cover: '作品封面',
    nameIt: '给作品命个名吧',
    sending: '提交中',
  },
  en: {
    state: 'State',
    find: 'See all matches',
    confirm: 'Confirm',
    cover: 'Cover',
    nameIt: 'Give your work a name',
    sending: 'Sending',
  },
})
