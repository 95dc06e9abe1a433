import { toComputer } from '@/commons/i18n/phoneWords'
import { defineTexts } from '@/commons/texts'

/** What is said of learning paths wherever they are opened. */
export const subjectMessages = defineTexts({
  zh: {
    pageTitle: '专题详情',
    computerOnly: toComputer.zh('该专题不适配在APP上学习，请您转至电脑学习哦'),
  },
  en: {
    pageTitle: 'Learning path',
    computerOnly: toComputer.en('This learning path is made for computers. Please study it there.'),
  },
})
