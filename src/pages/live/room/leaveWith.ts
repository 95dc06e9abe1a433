import { showMessageBox } from '@/commons/messageBox'
import { backFromHere } from '@/commons/navigation/stillHere'

/** Tells why a room can't be watched any longer, and leaves it. */
export async function leaveWith(message: string, confirmText?: string): Promise<void> {
  const goBackFromHere = backFromHere()
  await showMessageBox({ message, confirmText })
  goBackFromHere()
}
