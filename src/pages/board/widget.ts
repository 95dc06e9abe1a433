import type { BoardWidget } from '@/api/board'
import type { Figures, WidgetKind } from '@/api/boardFigures'

/** What every widget is given. Its panel brings the title, and stands in for it while there are no figures. */
export type WidgetProps<Kind extends WidgetKind> = { figures: Figures[Kind]; widget: BoardWidget }

/** How a kind of widget is shown. */
export type WidgetDisplay<Kind extends WidgetKind = WidgetKind> = {
  /** Fills its place: as wide as the panel, and at least as high as `height`. */
  view: new () => { $props: WidgetProps<Kind> }
  /** On a screen of 375 px. It is kept free until the view stands, so that nothing jumps. */
  height: number
  /** The view may be lower than that. */
  canBeLower?: boolean
  /** What the view needs beside figures and widget: colours, a unit ... */
  look?: Record<string, unknown>
  /** Stands beside the title: mostly the unit. */
  note?: (widget: BoardWidget) => string
  /** There is nothing to show. Missing figures and lists without rows are found without it. */
  isEmpty?(figures: Figures[Kind]): boolean
}

export type WidgetDisplays<Kinds extends WidgetKind> = { [Kind in Kinds]: WidgetDisplay<Kind> }
