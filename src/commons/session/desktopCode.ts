import { Setback } from '@/commons/failure'
import { root } from '@/commons/root'
import { defineTexts } from '@/commons/texts'

const texts = defineTexts({
  zh: { otherFirm: '该链接为外部链接，为了您的账号安全，请返回重新扫描' },
  en: { otherFirm: 'This code belongs to another platform. For your account’s safety, please scan again.' },
})

export function isDesktopCode(text: string): boolean {
  return text.includes('loginUUid')
}

/**
 * The key of the desktop that shows the code. Behind it stands the firm that the desktop signs in to: only the
 * learner's own one gets their session.
 */
export function desktopKeyOf(code: string): string {
  const [key, organizationId] = [...new URLSearchParams(code.split('?')[1]).values()]
  if (!key || !organizationId || organizationId !== String(root.global.currentUser?.rootOrganization.id)) {
    throw new Setback(texts.otherFirm)
  }
  return key
}
