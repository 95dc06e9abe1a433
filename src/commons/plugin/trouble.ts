import { showMessageBox } from '../messageBox'

/** The phone refused something that the app relies on: the learner can tell support what stands in the box. */
export function tellTrouble(prefix: string, error: unknown): void {
  console.error(prefix, error)
  void showMessageBox({ message: prefix + String(error) })
}
