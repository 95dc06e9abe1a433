import { shallowRef, type ShallowRef } from 'vue'
import { forbiddenKeyApi, type SpeechBan } from '@/api/comment'

/** Whether people may write in an area; undefined until the platform has said so. */
export function useSpeechBan(area: Parameters<typeof forbiddenKeyApi>[0]): ShallowRef<SpeechBan | undefined> {
  const ban = shallowRef<SpeechBan>()
  forbiddenKeyApi(area).then(
    (answer) => (ban.value = answer),
    (failure: unknown) => {
      console.warn(String(failure))
      ban.value = { showHistory: true }
    },
  )
  return ban
}
