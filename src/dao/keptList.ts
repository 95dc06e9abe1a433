import { startPlugin } from '@/commons/plugin'
import { readJson, writeJson } from '@/commons/storage'

/** A list that must not be lost, of which the phone's native side has a copy. */
export function keptList<Row>(storageKey: string): { all: () => Row[]; save: (rows: Row[]) => void } {
  return {
    all() {
      const stored = readJson<Row[]>(storageKey)
      return Array.isArray(stored) ? stored : []
    },
    save(rows) {
      writeJson(storageKey, rows)
      startPlugin('storageSaveNativeCache')
    },
  }
}
