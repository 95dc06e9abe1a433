// The charts' library, loaded when a screen shows one, with the kinds that most charts are made of. Kinds that only one
// subject draws stand in a library of its own, which it gives to its charts: the model is pages/board/charts/library.ts.
import { BarChart, LineChart, RadarChart } from 'echarts/charts'
import type { BarSeriesOption, LineSeriesOption, RadarSeriesOption } from 'echarts/charts'
import { GridComponent, LegendPlainComponent, RadarComponent } from 'echarts/components'
import type { GridComponentOption, LegendComponentOption, RadarComponentOption } from 'echarts/components'
import { use, type ComposeOption } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'

use([CanvasRenderer, BarChart, LineChart, RadarChart, GridComponent, LegendPlainComponent, RadarComponent])

export { init } from 'echarts/core'

/** What a chart shows and how, as the library has it. Sizes are those of a screen of 375 px. */
export type ChartOption = ComposeOption<
  | BarSeriesOption
  | LineSeriesOption
  | RadarSeriesOption
  | GridComponentOption
  | LegendComponentOption
  | RadarComponentOption
>
