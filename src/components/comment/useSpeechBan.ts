import { onActivated, shallowRef, type ShallowRef } from 'vue'
import { forbiddenKeyApi, type SpeechBan } from '@/api/comment'
import { wait } from '@/commons/time/wait'

/** Some screens stay open all day, while a ban begins and ends. */
const freshMilliseconds = 60_000

/** What people have said waits no longer than that. */
const patience = 3000

/** Whether people may write in an area; undefined while the platform is about to say so. */
export function useSpeechBan(area: Parameters<typeof forbiddenKeyApi>[0]): ShallowRef<SpeechBan | undefined> {
  const ban = shallowRef<SpeechBan>()
  let askedAt = 0

  function ask(): void {
    askedAt = Date.now()
    const goWithout = (): unknown => (ban.value ??= { showHistory: true })
    forbiddenKeyApi(area).then(
      (answer) => (ban.value = answer),
      (failure: unknown) => {
        console.warn(String(failure))
        goWithout()
      },
    )
    void wait(patience).then(goWithout)
  }
  ask()
  onActivated(() => {
    if (Date.now() - askedAt > freshMilliseconds) ask()
  })
  return ban
}
