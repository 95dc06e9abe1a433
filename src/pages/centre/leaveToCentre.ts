import { goBack, openScreen, previousScreen } from '@/commons/navigation'

/** The personal centre lies above, also for whoever came by the screen's address. */
export function leaveToCentre(): void {
  if (previousScreen()) goBack()
  else void openScreen('profile', {}, { replace: true })
}
