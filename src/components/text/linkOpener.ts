import type { InjectionKey } from 'vue'

/** Follows a link that stands in a text from outside. The app provides it once, for every text. */
export const linkOpener: InjectionKey<(link: string) => Promise<void>> = Symbol('linkOpener')
