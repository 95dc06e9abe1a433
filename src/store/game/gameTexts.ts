import { defineTexts } from '@/commons/texts'

export const gameTexts = defineTexts({
  zh: { cDialogCancel: '取消', cDialogOk: '确定', offline: '网络异常请检查网络' },
  en: { cDialogCancel: 'Cancel', cDialogOk: 'OK', offline: 'No connection. Please check your network.' },
})
