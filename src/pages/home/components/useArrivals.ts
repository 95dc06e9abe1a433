import { watch } from 'vue'
import { useRoute } from 'vue-router'
import { loadForTap } from '@/commons/lateFiles'
import { openPath } from '@/commons/navigation/screens'
import { stillHere } from '@/commons/navigation/stillHere'
import { useLoginStore } from '@/store/account/login'
import { openTapped } from '@/store/openAfterSignIn'
import type { Attendance } from './attendance'

/**
 * Links to the home page may bring the learner to a lottery or a class. Each arrival counts once: the address then
 * forgets it, so that going back does not repeat it. Visitors sign in first.
 */
export function useArrivals(): void {
  const route = useRoute()
  const login = useLoginStore()

  watch(
    () => (route.name === 'home-index' ? route.fullPath : ''),
    async (path) => {
      const { lotteryId, signId, baodao, classId, timeStamp, ...query } = route.query as Attendance & object
      if (!path || !(lotteryId || signId || baodao)) return
      if (!login.isLogin) {
        login.CHANGE_AFTER_ROUTER_PATH(path)
        await openPath('/home', { replace: true, query })
        await openPath('/login')
        return
      }
      await openTapped(async () => {
        // Where only a fresh page brings the file, the address still tells what for. Whoever opens a sheet meanwhile has
        // come for it all the same.
        const files = await loadForTap(() => import('./attendance'), stillHere())
        if (!files) return
        await openPath('/home', { replace: true, query })
        // Nothing is encoded in the codes at a door: the phone's camera opens them, and a "+" arrives as a blank.
        const stamp = timeStamp?.replace(/ /g, '+')
        await files.attend({ lotteryId, signId, baodao, classId, timeStamp: stamp })
      })
    },
    { immediate: true },
  )
}
