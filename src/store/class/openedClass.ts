import { classDetailsInitAction, type ClassInfo } from '@/api/class/classInfo'
import { readJson, writeJson, writeText } from '@/commons/storage'
import { setPlatformClock } from '@/commons/time/platformClock'

/* In session storage: the class opened last, for the other pages of the class. */
const infoKey = 'CLASSINFO_DATA'
const nameKey = 'CLASSINFO_NAME'

/** Asks the platform, and keeps what it says for the class's other pages. */
export async function loadClass(id: string): Promise<ClassInfo> {
  const info = await classDetailsInitAction(id)
  setPlatformClock(info.serverTime)
  writeJson(infoKey, info, 'sessionStorage')
  writeText(nameKey, info.className, 'sessionStorage')
  return info
}

/**
 * The class, for the pages behind its first one. It is there at once where that page has kept it; another class that
 * was kept is never given.
 */
export async function classOf(id: string): Promise<ClassInfo> {
  const kept = readJson<ClassInfo>(infoKey, 'sessionStorage')
  return kept?.id === id ? kept : loadClass(id)
}
