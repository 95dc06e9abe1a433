import { readRule } from '@/commons/firmRule'
import { changeTiTle } from '@/commons/look/pageTitle'
import { setGlobal } from '@/commons/root'
import { rememberedSettings } from '@/commons/session/currentUser'
import { readText, writeJson } from '@/commons/storage'
import { atMost } from '@/commons/time/wait'
import { useLoginStore } from '@/store/account/login'
import { forgetLastUser } from '@/store/persistence'

const longestWait = 3000

/**
 * The start's first step: the remembered user stands at once, and the edition's own look is asked for. Who comes from a
 * messenger is signed in, but the phone doesn't remember them yet: the screens wait until the platform has told who it
 * is, though not for ever.
 */
export async function restoreUser(): Promise<void> {
  void readEditionRule().catch(console.warn)
  const remembered = rememberedSettings()
  if (remembered && !remembered.isFormer) return setGlobal(remembered)
  // The phone hasn't learned who has signed in last: what waits here for somebody else must not go out in their
  // session.
  if (remembered) forgetLastUser()
  const login = useLoginStore()
  const isKnown = login.refreshSettings().catch(() => undefined)
  if (login.isLogin) await atMost(longestWait, isKnown)
}

async function readEditionRule(): Promise<void> {
  const { companyId } = window
  if (!companyId) {
    const title = readText('wechat-page-title')
    if (title && !document.title) changeTiTle(title)
    writeJson('APP_CONFIG_INFO', null)
    return
  }
  const { companyName } = await readRule('APP_CONFIG_MSG', { organizationId: companyId })
  if (companyName) changeTiTle(companyName)
}
