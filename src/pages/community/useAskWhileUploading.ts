import { historyPosition } from '@/commons/navigation/history'
import { useAskBeforeLeaving } from '@/commons/drafts/useAskBeforeLeaving'
import { writingStrings } from './i18n/writing'

/** The text is kept, a picture or film on its way is not: whoever goes back meanwhile is asked. */
export function useAskWhileUploading(isUploading: () => boolean): void {
  const position = historyPosition()
  // On the way to another screen, the one behind it goes on with its uploads.
  const isGoingBack = (): boolean => historyPosition() < position
  useAskBeforeLeaving(
    () => isUploading() && isGoingBack(),
    () => writingStrings.leaveUpload,
    isUploading,
  )
}
