// The kit's dialog and toast, with their styles. They arrive right after the first screen, which is the smaller for it.
import { showToast as showOfKit, type ToastOptions, type ToastWrapperInstance } from 'vant/es/toast'
import 'vant/es/dialog/style'
import 'vant/es/toast/style'
import { sayOnTop } from './sheetFocus'

export { closeDialog, showDialog } from 'vant/es/dialog'

export function showToast(message: string, manner: ToastOptions): ToastWrapperInstance {
  // The kit's own role would keep a message from screen readers, its own layer below a box that comes back with it.
  const toast = { ...manner, message, role: sayOnTop(message), zIndex: 9999 }
  return showOfKit(toast)
}
