import { historyPosition } from '@/commons/navigation/history'
import { useAskBeforeLeaving } from '@/commons/drafts/useAskBeforeLeaving'
import { writingStrings } from './i18n/writing'

/** The text is kept, a picture or film on its way is not: whoever goes back meanwhile is asked. */
export function useAskWhileUploading(isUploading: () => boolean): void {
  const position = historyPosition()
  // Who goes on to another screen leaves this one behind it, where the uploads go on.
  const isGoingBack = (): boolean => historyPosition() < position
  useAskBeforeLeaving(
    () => isUploading() && isGoingBack(),
    () => writingStrings.leaveUpload,
    isUploading,
  )
}
