import {
  getCurrentInstance,
  onActivated,
  onDeactivated,
  ref,
  type ComponentInternalInstance,
  type Ref,
} from 'vue'

/** Whether the screen to which this belongs is shown, or waits behind another one. */
export function useIsShown(): Readonly<Ref<boolean>> {
  // What comes into a screen that waits already, such as a part whose files are late, is never told that it is hidden.
  const isShown = ref(!waitsBehind(getCurrentInstance()))
  onActivated(() => (isShown.value = true))
  onDeactivated(() => (isShown.value = false))
  return isShown
}

function waitsBehind(part: ComponentInternalInstance | null): boolean {
  return !!part && (part.isDeactivated || waitsBehind(part.parent))
}
