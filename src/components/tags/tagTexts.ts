import { defineTexts } from '@/commons/texts'

export const tagTexts = defineTexts({
  zh: {
    hint: (most: number) => `选择标签，最多添加${most}个`,
    tooMany: (most: number) => `最多只能添加${most}个标签`,
    all: '全部',
    own: '自定义标签',
    remove: (name: string) => `移除${name}`,
  },
  en: {
    hint: (most) => `Select labels, ${most} at most`,
    tooMany: (most) => `${most} tags at most`,
    all: 'All',
    own: 'Your own tag',
    remove: (name) => `Remove ${name}`,
  },
})
