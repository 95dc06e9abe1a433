import { computed, shallowRef, type ComputedRef, type ShallowRef } from 'vue'
import { gameMemberInfo, type Player } from '@/api/game'
import type { GameLevel } from '@/api/ruleTable'
import { firmRule } from '@/commons/firmRule'
import { useComeBack } from '@/commons/lists/useComeBack'
import { useLoaded } from '@/commons/lists/useLoaded'
import { whenBackOnline } from '@/commons/whenBackOnline'
import { standingOf, type Standing } from './levels'

/** Empty until the firm's levels are there, or can't be had. */
export function useLevels(): ShallowRef<readonly GameLevel[] | undefined> {
  const levels = shallowRef<readonly GameLevel[]>()
  async function ask(): Promise<void> {
    const rule = await firmRule('GAME_LEVEL_SETTINGS')
    levels.value = Array.isArray(rule) ? rule : []
  }
  void ask()
  useComeBack(ask)
  whenBackOnline(ask)
  return levels
}

/**
 * The learner as a player. What can't be read leaves the rest standing. As a tab of the home page, the game's entrance
 * stays: it asks again once the learner is back.
 */
export function usePlayer(): {
  player: ComputedRef<Player>
  /** Missing until both levels and experience are there, or can't be had. */
  standing: ComputedRef<Standing | undefined>
} {
  const levels = useLevels()
  const { value, failure, reload } = useLoaded(() => 'own', gameMemberInfo)
  useComeBack(reload)
  const player = computed(() => value.value ?? (failure.value ? {} : undefined))
  return {
    player: computed(() => player.value ?? {}),
    standing: computed(
      () => levels.value && player.value && standingOf(levels.value, player.value.experience),
    ),
  }
}
