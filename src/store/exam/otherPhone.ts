import { readJson, removeStored, writeJson } from '@/commons/storage'

/*
 * Another phone has had the paper. What it sends at the last moment bears no date: until all of that has been read
 * here, an answer that has waited on this phone may be the older one. This is remembered, also over a reload.
 */

const handedOverKey = 'app.exam.handedOver'

type HandedOver = {
  recordId: string
  /** Platform's time since when this phone has it again; missing while the other one has it. */
  takenAt?: number
}

const read = (): HandedOver | null => readJson<HandedOver>(handedOverKey)

export function handedOver(recordId: string): HandedOver | undefined {
  const known = read()
  return known?.recordId === recordId ? known : undefined
}

/** From now on the other phone has the paper; with `takenAt`, it had the paper until then. */
export function noteOtherPhone(recordId: string, takenAt?: number): void {
  writeJson(handedOverKey, { recordId, takenAt })
}

export function forgetOtherPhone(recordId: string): void {
  if (handedOver(recordId)) removeStored(handedOverKey)
}
