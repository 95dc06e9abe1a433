import { reactive } from 'vue'

/** A file is on its way to the phone: at most one at a time. */
export const transferState = reactive({ isRunning: false })
