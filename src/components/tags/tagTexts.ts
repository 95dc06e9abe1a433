import { defineTexts } from '@/commons/texts'

export const tagTexts = defineTexts({
  zh: {
    hint: (most: number) => `选择标签，最多添加${most}个`,
    tooMany: (most: number) => `最多只能添加${most}个标签`,
    all: '全部',
    own: '自定义标签',
    ownPlaceholder: '请输入标签名称',
    add: '添加标签',
    added: '添加成功',
    notAdded: '添加失败',
    remove: (name: string) => `移除${name}`,
  },
  en: {
    hint: (most) => `Select labels, ${most} at most`,
    tooMany: (most) => `${most} tags at most`,
    all: 'All',
    own: 'Your own tag',
    ownPlaceholder: 'Name of the tag',
    add: 'Add',
    added: 'Added',
    notAdded: 'It could not be added.',
    remove: (name) => `Remove ${name}`,
  },
})
