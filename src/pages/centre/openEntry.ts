import type { MenuEntry } from '@/api/centre/profile'
import { openPath, openScreen } from '@/commons/navigation/screens'
import { root } from '@/commons/root'
import { showToast } from '@/commons/toast'
import { signInFirst } from '@/store/openAfterSignIn'
import { centreTexts } from './i18n/centre'

/** Paths that firms have written down, and where they lead. */
const movedPaths: Partial<Record<string, string>> = {
  '/profile/lottery-record': '/lottery-record',
  '/datePicker': '/dashList',
}

/** Opens what an entry of the menu stands for, under the name that it has there. */
export async function openEntry(entry: MenuEntry): Promise<unknown> {
  const { id, name: routeTitle, url = '' } = entry
  const way = { query: { routeTitle } }
  const member = root.global.currentUser
  if (!member) return signInFirst(() => openEntry(entry), '/home/profile')

  const isCollections = id === '3-3'
  const isStudyTime = id === '10'
  if ((isCollections || isStudyTime) && !root.isConnectNetwork) return showToast(centreTexts.needsNetwork)
  if (isCollections) return openScreen('profile-myCollection', { id: member.id }, way)
  if (isStudyTime) return openScreen('profile-learnTime', {}, way)
  return openPath(movedPaths[url] ?? url, way)
}
