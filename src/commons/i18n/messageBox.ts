import { defineTexts } from '../texts'

/** Title and buttons of every message box that brings none of its own. */
export const messageBoxStrings = defineTexts({
  zh: { title: '温馨提示', confirm: '确认', cancel: '取消' },
  en: { title: 'Notice', confirm: 'Confirm', cancel: 'Cancel' },
})
