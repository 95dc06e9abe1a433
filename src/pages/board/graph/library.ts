// The charts' library with what the graph is made of, and nothing else.
import { GraphChart, type GraphSeriesOption } from 'echarts/charts'
import { use, type ComposeOption } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'

use([CanvasRenderer, GraphChart])

export { init } from 'echarts/core'

export type GraphOption = ComposeOption<GraphSeriesOption>
export type { GraphSeriesOption }
