import { goBack, openScreen, previousScreen } from '@/commons/navigation'

/** Back; whoever came by the screen's address finds the screen that lies above it. */
export function leaveTo(above: 'profile' | 'profile-myApproval'): void {
  if (previousScreen()) goBack()
  else void openScreen(above, {}, { replace: true })
}
