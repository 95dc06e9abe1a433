import { showMessageBox } from '../messageBox'
import { backFromHere } from './stillHere'

/** Tells why the screen can't be used any longer, and leads back from it. */
export async function leaveWith(message: string, confirmText?: string): Promise<void> {
  const goBackFromHere = backFromHere()
  await showMessageBox({ message, confirmText })
  goBackFromHere()
}
