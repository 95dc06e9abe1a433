import { defineTexts } from '@/commons/texts'

/** A class in the firm's library of projects. */
export const projectStrings = defineTexts({
  zh: {
    supplier: '供应商',
    score: (points: number) => `评分：${points}`,
    target: '培训目标',
    content: '培训内容',
    staff: '班务人员',
  },
  en: {
    supplier: 'Supplier',
    score: (points) => `Score: ${points}`,
    target: 'Aim',
    content: 'Content',
    staff: 'Staff',
  },
})
