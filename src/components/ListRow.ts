import { defineComponent, h, type PropType, type VNodeArrayChildren } from 'vue'

/**
 * One row of a long list. It draws itself only when its own record changes: a page that arrives, or a list that is
 * pulled, leaves the hundreds of rows above alone.
 */
export const ListRow = defineComponent({
  props: {
    row: { type: Object as PropType<unknown>, required: true },
    index: { type: Number, required: true },
    draw: {
      type: Function as PropType<(scope: { row: never; index: number }) => VNodeArrayChildren>,
      required: true,
    },
  },
  setup: (props) => () => h('li', props.draw({ row: props.row as never, index: props.index })),
})
