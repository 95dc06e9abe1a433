import { useRoute } from 'vue-router'
import { isStepBack } from '@/commons/navigation/history'
import { useAskBeforeLeaving } from '@/commons/drafts/useAskBeforeLeaving'
import { mediaStrings } from './mediaTexts'

/** What is written is kept, a picture or film on its way is not: whoever leaves meanwhile is asked. */
export function useAskWhileUploading(isUploading: () => boolean): void {
  const { keepAlive } = useRoute().meta
  // Who goes on to another screen leaves a kept one behind it, where the uploads go on.
  const endsUploads = (): boolean => !keepAlive || isStepBack()
  useAskBeforeLeaving(
    () => isUploading() && endsUploads(),
    () => mediaStrings.leaveUpload,
    isUploading,
  )
}
