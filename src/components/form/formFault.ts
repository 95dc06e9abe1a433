import { computed, inject, type ComputedRef, type InjectionKey, type Ref } from 'vue'

/** What stands in the way of sending a `CheckedForm`, and the name of the field that it is about. */
export type FormFault = { field: string; message: string }

export const formFault: InjectionKey<Ref<FormFault | undefined>> = Symbol('fault of the form')

/** What is wrong with a field of the form around it; empty when nothing is. */
export function useFaultOf(field: () => unknown): ComputedRef<string> {
  const fault = inject(formFault, undefined)
  return computed(() => (fault?.value?.field === field() ? (fault?.value?.message ?? '') : ''))
}
