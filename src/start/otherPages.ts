import { localforageKeys } from '@/commons/storage/localforageKeys'
import { ownId } from '@/commons/root'
import { rememberedSettings } from '@/commons/session/currentUser'
import { useLoginStore } from '@/store/account/login'

/**
 * All pages of a browser belong to the same person. Who signs out on one of them, or makes room there for somebody
 * else, leaves nothing of their own open on the others. Who signs in is signed in on all.
 */
export function followOtherPages(): void {
  window.addEventListener('storage', ({ key }) => {
    if (key !== localforageKeys.user.SETTINGS) return
    const login = useLoginStore()
    const own = ownId()
    const remembered = rememberedSettings()
    const present = remembered?.currentUser?.id
    const hasLeft = !remembered || (present && present !== own)
    // While a sign-in is under way, nobody knows yet whose it is.
    const hasCome = present && !remembered?.isFormer && login.hasSuccessor()
    if (own ? hasLeft : hasCome) login.giveWay()
  })
}
