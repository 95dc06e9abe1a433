import { defineTexts } from '@/commons/texts'

export const dateTimeTexts = defineTexts({
  zh: {
    day: '日期',
    time: '时间',
    next: '下一步',
    confirm: '确定',
    units: { year: '年', month: '月', day: '日', hour: '时', minute: '分' },
  },
  en: {
    day: 'Day',
    time: 'Time',
    next: 'Next',
    confirm: 'Done',
    units: { year: '', month: '', day: '', hour: ' h', minute: ' min' },
  },
})
