import { replaceToken } from '@/commons/addresses'
import { defineTexts } from '@/commons/texts'
import { jumpToUrl } from './openLink'

const texts = defineTexts({ zh: { title: '外部专题' }, en: { title: 'External learning path' } })

/** Opens a subject that lies on another site. A trusted one gets the learner's token where its address has a place. */
export async function openOutside({ id, url }: { id: string; url: string }): Promise<void> {
  await jumpToUrl(replaceToken(url), { id, title: texts.title })
}
