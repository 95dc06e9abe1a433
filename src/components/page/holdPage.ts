import { inject, provide, readonly, ref, type InjectionKey, type Ref } from 'vue'
import { backFromHere } from '@/commons/navigation/stillHere'

const pageIsHeld: InjectionKey<Readonly<Ref<boolean>>> = Symbol('pageIsHeld')

/**
 * For a form that is a screen of its own. What an earlier visit has sent from here may still be on its way: until that
 * is known, the page frame says so in place of the form, which then begins anew.
 *
 *     const feedback = useDraft('feedback', '')
 *     holdPage(feedback.isFree)
 *
 * It tells whether the page still waits: what the form shows of a record is read after that.
 */
export function holdPage(until: Promise<unknown> | undefined): Readonly<Ref<boolean>> {
  const isHeld = ref(!!until)
  provide(pageIsHeld, isHeld)
  void until?.finally(() => (isHeld.value = false))
  return isHeld
}

/**
 * Like `holdPage`, for what is decided or handed in once: where the earlier visit's has arrived, nothing is left to do
 * here, and the screen behind knows better than this one, which was opened as things stood before.
 */
export function holdOrLeave(
  until: Promise<boolean> | undefined,
  leave = backFromHere(),
): Readonly<Ref<boolean>> {
  void until?.then((hasArrived) => hasArrived && leave())
  return holdPage(until)
}

/** For the page frame. */
export function useHeldPage(): Readonly<Ref<boolean>> {
  return inject(pageIsHeld, () => readonly(ref(false)), true)
}
