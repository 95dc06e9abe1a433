import type { WidgetKind } from '@/api/boardFigures'
import { chartWidgets } from './charts'
import { figureWidgets } from './figures'
import type { Widgets } from './widget'

/** How each kind of widget is shown: a row for each. */
export const widgets: Widgets<WidgetKind> = { ...figureWidgets, ...chartWidgets }
