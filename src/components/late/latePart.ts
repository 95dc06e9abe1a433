import { defineComponent, h, type Component } from 'vue'
import { late, type Load } from './late'
import PartInstead from './PartInstead.vue'
import SheetInstead from './SheetInstead.vue'
import StageInstead from './StageInstead.vue'

/**
 * A part of a screen that loads when it first shows. Where its files don't arrive, its place says so and offers to load
 * them again. It is worth a file of its own from some 3 KB on, or with a library that nothing else needs.
 *
 *     const CComment = latePart(() => import('@/components/comment/CComment.vue'))
 */
export function latePart<Part extends Component>(load: Load<Part>): Part {
  return late(load, (of, { class: place }) => h(PartInstead, { of, class: place }))
}

/** A `latePart` for a player, whose place is no higher than a film. */
export function latePlayer<Part extends Component>(load: Load<Part>): Part {
  return late(load, (of) => h(StageInstead, { of }))
}

/** A `latePart` that fills the screen, header and all: there is a way back before it has arrived. */
export function lateScreen<Part extends Component>(load: Load<Part>, title: () => string): Part {
  return late(load, (of, { class: place }) => h(PartInstead, { of, class: place, title: title() }))
}

/** A `latePart` for a sheet or a dialog with `v-model:show` or `v-model:visible`: it loads when it first opens. */
export function lateSheet<Part extends Component>(load: Load<Part>): Part {
  const opened = late(load, (of, attributes) => h(SheetInstead, { of, ...attributes }))
  const sheet = defineComponent({
    inheritAttrs: false,
    setup(_, { attrs, slots }) {
      let wasOpen = false
      return () => {
        wasOpen ||= !!(attrs.show ?? attrs.visible)
        return wasOpen ? h(opened as Component, attrs, slots) : null
      }
    },
  })
  return sheet as Component as Part
}

/** A `latePart` that lies over the page as long as its host draws it, and is taken away on `close`. */
export function lateOverlay<Part extends Component>(load: Load<Part>): Part {
  return late(load, (of, { onClose }) =>
    h(SheetInstead, { of, show: true, 'onUpdate:show': onClose as () => void }),
  )
}
