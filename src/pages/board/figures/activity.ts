import type { Figures } from '@/api/boardFigures'
import type { WidgetDisplay } from '../widget'
import DashActivity from './DashActivity.vue'

/** Kinds that tell a few figures about one way of learning. */
export type ActivityKind = 'Course' | 'Class' | 'Gensee' | 'Exam'
export type Cell = [name: string, value: number | string | undefined]

export function activity<Kind extends ActivityKind>(
  cellsOf: (figures: Figures[Kind]) => Cell[],
): WidgetDisplay<Kind> {
  return { view: DashActivity, height: 56, look: { cellsOf } }
}
