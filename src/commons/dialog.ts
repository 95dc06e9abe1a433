// The kit's dialog, with its styles, apart from the first screen.
import 'vant/es/dialog/style'
export { closeDialog, showDialog } from 'vant/es/dialog'
