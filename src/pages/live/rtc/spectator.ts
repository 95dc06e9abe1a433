import { readJson, writeJson } from '@/commons/storage'

/** Who has come through a link with the broadcast's key: the name that they gave, and who they are in the room. */
export type Spectator = { nickeName: string; userId: string }

const placeOf = (joinId: string): string => `spectatorInfo-${joinId}`

export const readSpectator = (joinId: string): Spectator | null => readJson<Spectator>(placeOf(joinId))

/** Null: the broadcast wasn't on air, and nobody was asked for a key. */
export function keepSpectator(joinId: string, spectator: Spectator | null): void {
  writeJson(placeOf(joinId), spectator)
}

/** Links name a place in the live service with "join_" before it, or without. */
export const castIdOf = (joinId: string): string => joinId.replace(/^join_/, '')
