import { computed, shallowRef, type ComputedRef, type ShallowRef } from 'vue'
import { gameMemberInfo, type Player } from '@/api/game'
import type { GameLevel } from '@/api/ruleTable'
import { firmRule } from '@/commons/firmRule'
import { useComeBack } from '@/commons/lists/useComeBack'
import { whenBackOnline } from '@/commons/whenBackOnline'
import { standingOf, type Standing } from './levels'

/** Empty until the firm's levels are there, or can't be had. */
export function useLevels(): ShallowRef<readonly GameLevel[] | undefined> {
  const levels = shallowRef<readonly GameLevel[]>()
  keepAsking(async () => {
    const rule = await firmRule('GAME_LEVEL_SETTINGS')
    levels.value = Array.isArray(rule) ? rule : []
  })
  return levels
}

/** The learner as a player. What can't be read leaves the rest standing. */
export function usePlayer(): {
  player: ComputedRef<Player>
  /** Missing until both levels and experience are there, or can't be had. */
  standing: ComputedRef<Standing | undefined>
} {
  const levels = useLevels()
  const player = shallowRef<Player>()
  keepAsking(async () => {
    try {
      player.value = await gameMemberInfo()
    } catch (failure) {
      console.warn('The player is unknown.', String(failure))
      player.value ??= {}
    }
  })
  return {
    player: computed(() => player.value ?? {}),
    standing: computed(
      () => levels.value && player.value && standingOf(levels.value, player.value.experience),
    ),
  }
}

/** At once, and again once the learner or the network is back: as a tab of the home page, the game's entrance stays. */
function keepAsking(ask: () => Promise<void>): void {
  void ask()
  useComeBack(ask)
  whenBackOnline(ask)
}
