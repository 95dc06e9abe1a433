import { showMessageBox } from '@/commons/messageBox'
import { matchStrings } from './i18n'

/** Works are handed in and changed on a computer. */
export function explainUpload(): Promise<boolean> {
  return showMessageBox({
    title: matchStrings.tips,
    message: matchStrings.uploadTips,
    confirmText: matchStrings.iKnow,
  })
}
