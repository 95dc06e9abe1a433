// What the charts of boards are made of, loaded with the first one that comes near the screen.
import { BarChart, LineChart, PieChart, ScatterChart } from 'echarts/charts'
import type { BarSeriesOption, LineSeriesOption, PieSeriesOption, ScatterSeriesOption } from 'echarts/charts'
import {
  AriaComponent,
  DataZoomInsideComponent,
  DataZoomSliderComponent,
  GeoComponent,
  GridComponent,
  LegendScrollComponent,
  TooltipComponent,
  VisualMapContinuousComponent,
  VisualMapPiecewiseComponent,
} from 'echarts/components'
import type {
  AriaComponentOption,
  DataZoomComponentOption,
  GeoComponentOption,
  GridComponentOption,
  LegendComponentOption,
  TooltipComponentOption,
  VisualMapComponentOption,
} from 'echarts/components'
import { use, type ComposeOption } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'

// ECharts' core draws only what has been registered, and this runs on import, before anyone can
// call the `init` exported below. The two zoom components serve the two parts of `zoomWindow`; the
// piecewise visual map serves the map of sign-ins, the continuous one the course quality chart.
use([
  AriaComponent,
  BarChart,
  CanvasRenderer,
  DataZoomInsideComponent,
  DataZoomSliderComponent,
  GeoComponent,
  GridComponent,
  LegendScrollComponent,
  LineChart,
  PieChart,
  ScatterChart,
  TooltipComponent,
  VisualMapContinuousComponent,
  VisualMapPiecewiseComponent,
])

export { init, registerMap } from 'echarts/core'

/**
 * The options that charts may use, as types. They don't check the registration above, so a new
 * kind of series or component has to be added in both places.
 */
export type ChartOption = ComposeOption<
  | AriaComponentOption
  | BarSeriesOption
  | DataZoomComponentOption
  | GeoComponentOption
  | GridComponentOption
  | LegendComponentOption
  | LineSeriesOption
  | PieSeriesOption
  | ScatterSeriesOption
  | TooltipComponentOption
  | VisualMapComponentOption
>
