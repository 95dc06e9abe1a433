import { goBack, previousScreen } from '@/commons/navigation/history'
import { openPath } from '@/commons/navigation/screens'
import { useLoginStore } from '@/store/account/login'

/** To the login page that the learner came from: it knows where they wanted to go. */
export function backToLogin(): void {
  if (useLoginStore().isLogin) void openPath('/home', { replace: true })
  else if (previousScreen() === 'login') goBack()
  else void openPath('/login', { replace: true })
}
