import { nextTick, onScopeDispose, ref, type Ref } from 'vue'
import { prefersStillness } from '@/commons/look/stillness'
import { cellCount, lightRun, type Step } from './lightRun'

/** The light rests on its cell before the prize is shown. */
const restMilliseconds = 1000
const afterglowMilliseconds = 240
const beat = ['scale(1)', 'scale(1.12)', 'scale(1)'].map((transform) => ({ transform }))

/**
 * The light of a lottery. `shine` resolves when it has come to rest on a cell. All of its way is given to the browser at
 * once, which draws it without the page's help: it runs smoothly on a slow phone, and neither a battery saver nor another
 * app can make it stop elsewhere. Whoever comes back from another app finds it at its end.
 */
export function useLight(lampOf: (cell: number) => Element | undefined): {
  /** 0: none. */
  litCell: Ref<number>
  shine: (end: number) => Promise<void>
} {
  const litCell = ref(0)
  let isFirst = true
  let stop = (): void => undefined

  async function shine(end: number): Promise<void> {
    // A prize without a cell of its own is told without a light.
    if (!lampOf(end)) return
    const run = prefersStillness() ? [{ cell: end, at: 0 }] : lightRun(litCell.value || 1, end, isFirst)
    isFirst = false
    const duration = run[run.length - 1]!.at
    litCell.value = 0
    const glows = Array.from({ length: duration && cellCount }, (_, at) =>
      lampOf(at + 1)?.animate(glowOf(at + 1, run), { duration, fill: 'forwards' }),
    )
    if (!duration) litCell.value = end
    else lampOf(end)!.animate(beat, { delay: duration, duration: restMilliseconds / 2, iterations: 2 })
    await rest(duration + restMilliseconds)
    litCell.value = end
    await nextTick()
    for (const glow of glows) glow?.cancel()
  }

  function rest(milliseconds: number): Promise<void> {
    return new Promise((resolve) => {
      const comeBack = (): void => {
        if (!document.hidden) stop()
      }
      stop = () => {
        clearTimeout(timer)
        document.removeEventListener('visibilitychange', comeBack)
        resolve()
      }
      const timer = setTimeout(stop, milliseconds)
      document.addEventListener('visibilitychange', comeBack)
    })
  }
  onScopeDispose(() => stop())

  return { litCell, shine }
}

/** One cell's part of the run: it flares up whenever the light arrives, and fades when that goes on. */
function glowOf(cell: number, run: Step[]): Keyframe[] {
  const duration = run[run.length - 1]!.at
  const frame = (opacity: number, at: number): Keyframe => ({ opacity, offset: Math.min(1, at / duration) })
  const visits = run.flatMap(({ cell: lit, at }, step) => {
    if (lit !== cell) return []
    const left = run[step + 1]?.at
    const flare = [frame(0, at), frame(1, at)]
    return left === undefined ? flare : [...flare, frame(1, left), frame(0, left + afterglowMilliseconds)]
  })
  return [frame(0, 0), ...visits, frame(run[run.length - 1]!.cell === cell ? 1 : 0, duration)]
}
