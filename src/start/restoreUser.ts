import { readRule } from '@/commons/firmRule'
import { changeTiTle } from '@/commons/look/pageTitle'
import { rememberedSettings, setGlobal } from '@/commons/root'
import { readText, writeJson } from '@/commons/storage'

/** The start's first step: the remembered user stands at once, and the edition's own look is asked for. */
export function restoreUser(): void {
  const remembered = rememberedSettings()
  if (remembered) setGlobal(remembered)
  // Nobody may be signed in: then the first sign-in fills the record.
  else void askWhoIsSignedIn().catch(() => undefined)
  void readEditionRule().catch(console.warn)
}

async function askWhoIsSignedIn(): Promise<void> {
  const { useHomeStore } = await import('@/store/home/home')
  await useHomeStore().refreshSettings()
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
