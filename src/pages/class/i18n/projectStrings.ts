import { defineTexts } from '@/commons/texts'

/** A class in the firm's library of projects. */
export const projectStrings = defineTexts({
  zh: {
    supplier: '供应商',
    score: (points: number) => `评分：${points}`,
    target: '培训目标',
    content: '培训内容',
    staff: '班务人员',
    notSupported: 'APP端不支持该文件,请到PC端操作',
    notSupportedWX: '微信端不支持该文件,请到PC端操作',
  },
  en: {
    supplier: 'Supplier',
    score: (points) => `Score: ${points}`,
    target: 'Aim',
    content: 'Content',
    staff: 'Staff',
    notSupported: 'The format of file is not available in mobile app, please view it via PC',
    notSupportedWX: 'The format of file is not available in mobile WX, please view it via PC',
  },
})
