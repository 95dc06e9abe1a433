import { onActivated, shallowRef, type ShallowRef } from 'vue'
import { forbiddenKeyApi, type SpeechBan } from '@/api/comment'

/** Some screens stay open all day, while a ban begins and ends. */
const freshMilliseconds = 60_000

/** Whether people may write in an area; undefined until the platform has said so. */
export function useSpeechBan(area: Parameters<typeof forbiddenKeyApi>[0]): ShallowRef<SpeechBan | undefined> {
  const ban = shallowRef<SpeechBan>()
  let askedAt = 0

  function ask(): void {
    askedAt = Date.now()
    forbiddenKeyApi(area).then(
      (answer) => (ban.value = answer),
      (failure: unknown) => {
        console.warn(String(failure))
        ban.value ??= { showHistory: true }
      },
    )
  }
  ask()
  onActivated(() => {
    if (Date.now() - askedAt > freshMilliseconds) ask()
  })
  return ban
}
