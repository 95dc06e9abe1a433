import {
  defineComponent,
  h,
  onErrorCaptured,
  onMounted,
  onUpdated,
  shallowRef,
  type PropType,
  type VNodeArrayChildren,
} from 'vue'

export type DrawRow = (scope: { row: never; index: number }) => VNodeArrayChildren

/**
 * One row of a long list. It draws itself only when its own record changes: a page that arrives, or a list that is
 * pulled, leaves the hundreds of rows above alone. A record that can't be drawn, because its inner part is missing,
 * is left out, and the others stand.
 */
export const ListRow = defineComponent({
  props: {
    row: { type: Object as PropType<{ id?: string }>, required: true },
    index: { type: Number, required: true },
    draw: { type: Function as PropType<DrawRow>, required: true },
  },
  setup(props) {
    const broken = shallowRef<unknown>()
    let isDrawing = false
    const isDrawn = (): void => void (isDrawing = false)
    onMounted(isDrawn)
    onUpdated(isDrawn)

    function leaveOut(failure: unknown): void {
      console.error(failure)
      broken.value = props.row
    }
    onErrorCaptured((failure) => {
      // Later ones come from what the learner does with the row.
      if (!isDrawing) return
      leaveOut(failure)
      return false
    })

    return () => {
      if (broken.value === props.row) return null
      isDrawing = true
      try {
        const content = props.draw({ row: props.row as never, index: props.index })
        return h('div', { role: 'listitem', 'data-row': props.row.id }, content)
      } catch (failure) {
        leaveOut(failure)
        return null
      }
    }
  },
})
