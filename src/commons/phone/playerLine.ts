import { onBeforeUnmount } from 'vue'
import { startPlugin, type PluginAction } from '@/commons/plugin'

/** What a player's events do, by their numbers. The player says what comes with each. */
export type PlayerEvents = Record<number, (data: never) => unknown>

/** Sends a command by its number. iPhones may want other values with it. */
export type PlayerCommand = (code: number, values?: unknown[], iosValues?: unknown[]) => void

/**
 * The line to a player of the phone's own: numbered commands go there, and numbered events come back for as long as the
 * component stands. What a player says later is about something that nobody looks at any more.
 */
export function usePlayerLine(
  action: Extract<PluginAction, `${string}Business`>,
  events: PlayerEvents,
): PlayerCommand {
  let isOver = false
  onBeforeUnmount(() => (isOver = true))

  function hear(answer: unknown): void {
    // Many commands are only confirmed.
    if (isOver || typeof answer !== 'string' || !answer.startsWith('{')) return
    const { code, data } = JSON.parse(answer) as { code: number | string; data: never }
    events[Number(code)]?.(data)
  }

  return (code, values = [], iosValues = values) =>
    startPlugin(action, {
      androidParams: [...values, code],
      iosParams: [...iosValues, code],
      done: hear,
      failed: hear,
    })
}
