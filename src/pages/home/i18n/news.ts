import { defineTexts } from '@/commons/texts'

export const newsTexts = defineTexts({ zh: { all: '全部' }, en: { all: 'All' } })
