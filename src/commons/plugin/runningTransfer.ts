import { shallowRef } from 'vue'
import type { FileTransfer } from './shell'

/** The file transfer that is under way to the phone: one at a time. */
export const runningTransfer = shallowRef<FileTransfer | null>(null)

/** Makes way for the next one. A late word of an earlier transfer changes nothing. */
export function releaseTransfer(transfer: FileTransfer): void {
  if (runningTransfer.value === transfer) runningTransfer.value = null
}
