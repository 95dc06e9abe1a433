import { defineComponent, h, type PropType, type VNodeArrayChildren } from 'vue'

export type DrawRow = (scope: { row: never; index: number }) => VNodeArrayChildren

/**
 * One row of a long list. It draws itself only when its own record changes: a page that arrives, or a list that is
 * pulled, leaves the hundreds of rows above alone.
 */
export const ListRow = defineComponent({
  props: {
    row: { type: Object as PropType<unknown>, required: true },
    index: { type: Number, required: true },
    draw: { type: Function as PropType<DrawRow>, required: true },
  },
  setup: (props) => () =>
    h('div', { role: 'listitem' }, props.draw({ row: props.row as never, index: props.index })),
})
