import { isIOS } from '@/commons/env'
import { hasShell, startPlugin } from '@/commons/plugin'

/**
 * Puts a text on the clipboard; true when it is there. To be called first thing in the tap: iPhones refuse it after
 * any wait.
 */
export function copyText(text: string): Promise<boolean> {
  if (isIOS && hasShell()) {
    return new Promise((resolve) =>
      startPlugin('pasteboardSet', {
        iosParams: [text],
        iosSuc: () => resolve(true),
        iosFailed: () => resolve(false),
      }),
    )
  }
  // Only protected pages have the modern way, and some web views refuse it.
  const modern = navigator.clipboard?.writeText(text)
  if (!modern) return Promise.resolve(copySelected(text))
  return modern.then(
    () => true,
    () => copySelected(text),
  )
}

function copySelected(text: string): boolean {
  const field = document.createElement('textarea')
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position: fixed; top: 0; opacity: 0'
  document.body.append(field)
  field.select()
  field.setSelectionRange(0, text.length)
  const isCopied = document.execCommand('copy')
  field.remove()
  return isCopied
}
