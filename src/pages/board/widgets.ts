import type { WidgetKind } from '@/api/boardFigures'
import { chartWidgets } from './charts'
import { figureWidgets } from './figures'
import type { WidgetDisplays } from './widget'

/** How each kind of widget is shown: a row for each. */
export const displays: WidgetDisplays<WidgetKind> = { ...figureWidgets, ...chartWidgets }
