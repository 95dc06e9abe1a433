import type { ToastOptions } from 'vant'
import { sayPlainly } from './plainWords'

/** The kit's `showToast` for what loads with the first screen. Other code imports that itself. */
export function showToast(words: string | ToastOptions): void {
  import('./dialog').then(
    (kit) => kit.showToast(words),
    () => sayPlainly(String(typeof words === 'string' ? words : words.message)),
  )
}
