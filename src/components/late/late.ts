import { defineComponent, h, shallowRef, type Component, type VNode } from 'vue'
import type { Loaded } from '@/commons/lists/useLoaded'
import { useLateFiles } from '@/commons/lateFiles'

export type Load<Part> = () => Promise<{ default: Part }>

/**
 * For what nobody has asked for, such as today's announcement: it shows when its files are there.
 *
 *     const PublicNotice = lateExtra(() => import('./components/PublicNotice.vue'))
 */
export function lateExtra<Part extends Component>(load: Load<Part>): Part {
  return late(load, () => null)
}

type Attributes = Record<string, unknown>
type Offers = Record<PropertyKey, unknown>

/** A component whose files load when it first shows, and what stands in its place until they are there. */
export function late<Part extends Component>(
  load: Load<Part>,
  instead: (files: Loaded<{ default: Part }>, attributes: Attributes) => VNode | null,
): Part {
  const part = defineComponent({
    inheritAttrs: false,
    setup(_, { attrs, slots, expose }) {
      const files = useLateFiles(load)
      const part = shallowRef<Offers | null>(null)
      // A screen that says `ref="player"` means the player.
      expose(
        new Proxy<Offers>(
          {},
          {
            get: (_, name) => part.value?.[name],
            has: (_, name) => !!part.value && name in part.value,
          },
        ),
      )
      return () => {
        const arrived = files.value.value
        return arrived
          ? h(arrived.default as Component, { ...attrs, ref: part }, slots)
          : instead(files, attrs)
      }
    },
  })
  return part as Component as Part
}
