import type { InjectionKey } from 'vue'

/** Each option of the form says here why the vote can't be sent yet: its picture is still on its way, or has failed. */
export const picturesUnderWay: InjectionKey<Set<() => string>> = Symbol('picturesUnderWay')
