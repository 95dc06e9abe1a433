import type { ObjectDirective } from 'vue'
import { inRem, pixel } from './pixel'

/**
 * For a part above a list: as high as it was once, it stays, however much of it goes. Nothing below moves away from
 * under a thumb. Room for what is still to come is its own matter.
 *
 *     <div v-stays-high><task-row v-for="task in tasks" ... /></div>
 */
export const vStaysHigh: ObjectDirective<HTMLElement> = {
  beforeUpdate(element) {
    const { height } = element.getBoundingClientRect()
    // On a screen that waits behind another one, nothing has a height.
    if (height) element.style.minHeight = inRem(height / pixel())
  },
}
