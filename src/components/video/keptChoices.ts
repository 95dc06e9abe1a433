import { inject, provide, reactive, type InjectionKey } from 'vue'

type Choices = {
  speed: number
  isMuted: boolean
  /** `def` of the definition; 0 is the video itself. */
  definition: number
  /** What plays may use mobile data. */
  usesMobileData: boolean
  /** What the last player has played on. */
  element?: HTMLMediaElement
}

const key: InjectionKey<Choices> = Symbol('keptChoices')
const none = (): Choices => reactive({ speed: 1, isMuted: false, definition: 0, usesMobileData: false })

/**
 * For a host that plays one film or sound after the other: what the learner chooses at one holds for all, and an iPhone
 * lets the next one begin by itself.
 */
export function keepChoices(): void {
  provide(key, none())
}

/** For a player: what has been chosen at those before, and here. With any other host, each begins anew. */
export function useKeptChoices(): Choices {
  return inject(key, none, true)
}
