import { localforageKeys } from '@/commons/storage/localforageKeys'
import { ownId, rememberedSettings } from '@/commons/root'
import { useLoginStore } from '@/store/account/login'

/**
 * All pages of a browser belong to the same person: whoever signs out on one of them, or makes room there for somebody
 * else, leaves nothing of theirs open on the others.
 */
export function followOtherPages(): void {
  window.addEventListener('storage', ({ key }) => {
    const own = ownId()
    if (key !== localforageKeys.user.SETTINGS || !own) return
    const remembered = rememberedSettings()
    const present = remembered?.currentUser?.id
    if (!remembered || (present && present !== own)) useLoginStore().giveWay()
  })
}
