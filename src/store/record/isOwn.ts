import { commonsStrings } from '@/commons/i18n'
import { showMessageBox } from '@/commons/messageBox'
import { ownId } from '@/commons/root'
import { defineTexts } from '@/commons/texts'

const texts = defineTexts({
  zh: { notYours: '对不起，您的账号暂无该内容的操作权限' },
  en: { notYours: 'This belongs to somebody else: your account can’t open it.' },
})

export function isOwn(memberId: string | number | undefined): boolean {
  return !!ownId() && String(memberId) === String(ownId())
}

/** Lists also hold what was given to somebody else. False: the learner has read that it isn't theirs. */
export async function mustBeOwn(memberId: string | number | undefined): Promise<boolean> {
  if (isOwn(memberId)) return true
  await showMessageBox({ title: commonsStrings.notice, message: texts.notYours })
  return false
}
