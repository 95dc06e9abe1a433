import { watch } from 'vue'
import { currentRoute } from '@/commons/navigation/history'
import { startPages } from '@/commons/navigation/screens'
import { newWish } from '@/commons/navigation/wishes'
import { startPlugin } from '@/commons/plugin'
import { readText, writeText } from '@/commons/storage'
import { openItem, type Item } from './openItem'
import { useLoginStore } from './account/login'

/** Links and shared things with which the phone opened the app. */
type DeepLink = { id?: string | null; type?: string | null }

/** Opens what the iPhone's universal link names, if one is waiting. */
export function getSchemeURL(): void {
  startPlugin('iosStartShareFunc', {
    iosSuc: (link: string | undefined) => {
      const query = new URLSearchParams(link?.split('?')[1]?.split('#')[0])
      open({ id: query.get('id'), type: query.get('type') })
    },
  })
}

export function clearSchemeURL(): void {
  startPlugin('iosClearShareFunc')
}

const openedKey = 'app.share.opened'

/**
 * Opens what was shared to the app on an Android phone: once a start, after the sign-in. The phone names it as long as
 * the app runs, to a page that was loaded anew, too.
 */
export function deepShare(): void {
  if (readText(openedKey, 'sessionStorage') || !useLoginStore().isLogin) return
  writeText(openedKey, '1', 'sessionStorage')
  startPlugin('androidStartShareFunc', {
    androidSuc: (text: string) => {
      const share = JSON.parse(text) as DeepLink & { resourceID?: string }
      if (share.resourceID !== '0') open(share)
    },
  })
}

function isStarting(): boolean {
  const { name, matched } = currentRoute()
  return !matched.length || startPages.includes(String(name))
}

function open(link: DeepLink): void {
  const item = itemOfDeepLink(link)
  if (!item) return
  const follow = (): void => {
    newWish()
    void openItem(item).catch(console.error)
  }
  if (isStarting()) watch(isStarting, follow, { once: true })
  else follow()
}

/** Deep links have type codes of their own; classes and exams have none. */
export function itemOfDeepLink({ id, type }: DeepLink): Item | null {
  if (!id) return null
  switch (type) {
    case '1':
      return { kind: 'course', id }
    case '2':
      return { kind: 'subject', id }
    case '3':
      return { kind: 'knowledge', id }
    case '4':
      return { kind: 'live', id }
    case '6':
      return { kind: 'research', id }
    case '8':
    case '9':
    case '10':
    case '11':
      return { kind: 'question', id, type }
    default:
      return null
  }
}
