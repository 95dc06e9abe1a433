import { goBack, previousScreen } from '@/commons/navigation/history'
import { openScreen } from '@/commons/navigation/screens'

/** Back; whoever came by the screen's address finds the screen that lies above it. */
export function leaveTo(above: 'profile' | 'profile-myApproval'): void {
  if (previousScreen()) goBack()
  else void openScreen(above, {}, { replace: true })
}
