import { onScopeDispose, readonly, ref, type Ref } from 'vue'
import { isIOS } from '@/commons/env'

/** A bar at the bottom makes room while the learner writes. iPhones lay the keyboard over the page: there the field tells. */
export function useKeyboardUp(): Readonly<Ref<boolean>> {
  const isUp = ref(false)
  const wholeHeight = window.innerHeight
  const follow = (): void => void (isUp.value = window.innerHeight < wholeHeight - 50)
  const followField = ({ type, target }: FocusEvent): void =>
    void (isUp.value = type === 'focusin' && target instanceof HTMLTextAreaElement)

  window.addEventListener('resize', follow)
  const fieldEvents = isIOS ? (['focusin', 'focusout'] as const) : []
  for (const event of fieldEvents) document.addEventListener(event, followField)
  onScopeDispose(() => {
    window.removeEventListener('resize', follow)
    for (const event of fieldEvents) document.removeEventListener(event, followField)
  })
  return readonly(isUp)
}
