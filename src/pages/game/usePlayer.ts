import { computed, shallowRef, watch, type ComputedRef, type ShallowRef } from 'vue'
import { gameMemberInfo, type Player } from '@/api/game'
import type { GameLevel } from '@/api/ruleTable'
import { firmRule } from '@/commons/firmRule'
import { root } from '@/commons/root'
import { useComeBack } from '@/commons/lists/useComeBack'
import { standingOf, type Standing } from './levels'

/** Empty until the firm's levels are there, or can't be had. */
export function useLevels(): ShallowRef<readonly GameLevel[] | undefined> {
  const levels = shallowRef<readonly GameLevel[]>()
  void firmRule('GAME_LEVEL_SETTINGS').then((rule) => (levels.value = Array.isArray(rule) ? rule : []))
  return levels
}

/** The learner as a player. What can't be read leaves the rest standing. */
export function usePlayer(): {
  player: ShallowRef<Player>
  standing: ComputedRef<Standing | undefined>
} {
  const levels = useLevels()
  const player = shallowRef<Player>({})
  const ask = (): unknown => gameMemberInfo().then((info) => (player.value = info ?? {}), console.warn)
  ask()
  // As a tab of the home page, the game's entrance stays while somebody plays.
  useComeBack(ask)
  watch(
    () => root.isConnectNetwork,
    (isBack) => isBack && ask(),
  )
  return {
    player,
    standing: computed(() => levels.value && standingOf(levels.value, player.value.experience)),
  }
}
