import { onActivated, watch } from 'vue'
import { getModuleCoverUrl } from '@/commons/addresses'
import type { CoverType } from '@/commons/covers'
import { wechatConfig } from '@/commons/jweixinConfig'

type Shared = { title: string; cover?: string | null; type: CoverType }

/** What WeChat's own menu shares while the screen is shown. Every way to another screen sets the usual again. */
export function useWeChatShare(sharedOf: () => Shared | undefined): void {
  const tell = (): void => {
    const shared = sharedOf()
    if (!shared) return
    wechatConfig({ title: shared.title, imgUrl: getModuleCoverUrl(shared.cover, shared.type, true) })
  }
  watch(() => JSON.stringify(sharedOf()), tell)
  onActivated(tell)
}
