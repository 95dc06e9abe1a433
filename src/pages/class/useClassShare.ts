import type { ClassInfo } from '@/api/class/classInfo'
import { useWeChatShare } from '@/commons/phone/useWeChatShare'

/** A class is shared by the page where one applies, which leads its members on. */
export function useClassShare(infoOf: () => ClassInfo | undefined): void {
  useWeChatShare(() => {
    const { id, className: title = '', coverPath: cover } = infoOf() ?? {}
    return id ? { title, cover, type: 'class', screen: `/class/signup/${id}` } : undefined
  })
}
