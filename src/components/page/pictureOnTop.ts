import type { InjectionKey, Ref } from 'vue'

/** The page frame's: a picture reaches up to the top edge of the screen, and the header lies on it. */
export const pictureOnTop: InjectionKey<Ref<boolean>> = Symbol('pictureOnTop')
