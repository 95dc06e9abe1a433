import { startPlugin } from '@/commons/plugin'
import { keepJson, readJson } from '@/commons/storage'

/** A list that must not be lost, of which the phone's native side has a copy. */
export function keptList<Row>(storageKey: string): { all: () => Row[]; save: (rows: Row[]) => void } {
  /** What a full phone didn't take: it waits here for the next try. */
  let unsaved: Row[] | undefined
  return {
    all() {
      if (unsaved) return unsaved
      const stored = readJson<Row[]>(storageKey)
      return Array.isArray(stored) ? stored : []
    },
    save(rows) {
      unsaved = keepJson(storageKey, rows) ? undefined : rows
      startPlugin('storageSaveNativeCache')
    },
  }
}
