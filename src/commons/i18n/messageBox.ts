import { defineTexts } from '../texts'

export const messageBoxWords = {
  zh: { title: '温馨提示', confirm: '确认', cancel: '取消' },
  en: { title: 'Notice', confirm: 'Confirm', cancel: 'Cancel' },
}

/** Title and buttons of every message box that brings none of its own. */
export const messageBoxStrings = defineTexts(messageBoxWords)
