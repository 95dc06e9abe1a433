// The charts' library with what the graph is made of, and nothing else.
import { GraphChart, type GraphSeriesOption } from 'echarts/charts'
import { init as initChart, use, type ComposeOption } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'

use([CanvasRenderer, GraphChart])

/**
 * Nodes have room for a thumb. The library would look for others around every place that a finger passes, and fall behind
 * it on a slow phone.
 */
export const init: typeof initChart = (place, theme, options) =>
  initChart(place, theme, { ...options, useCoarsePointer: false })

export type GraphOption = ComposeOption<GraphSeriesOption>
export type { GraphSeriesOption }
