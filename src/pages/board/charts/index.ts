import type { Widgets } from '../widget'
import type { FigureKind } from '../figures'
import type { WidgetKind } from '@/api/boardFigures'

/** Widgets that are one chart. */
export const chartWidgets: Partial<Widgets<Exclude<WidgetKind, FigureKind>>> = {}
