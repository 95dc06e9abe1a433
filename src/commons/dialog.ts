// The kit's dialog and toast, with their styles. They arrive right after the first screen, which is the smaller for it.
import { setToastDefaultOptions } from 'vant/es/toast'
import 'vant/es/dialog/style'
import 'vant/es/toast/style'

export { closeDialog, showDialog } from 'vant/es/dialog'
export { showLoadingToast, showToast } from 'vant/es/toast'

// Screen readers say an alert at once; the kit's own role would keep a message from them.
const toast = { position: 'bottom', duration: 2000, role: 'alert' } as const
setToastDefaultOptions(toast)
