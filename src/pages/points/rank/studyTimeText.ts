import { rankStrings as texts } from '../i18n/rank'

/** Hours and minutes as rankings tell them: an hour of exactly 60 minutes isn't begun yet, and half a minute counts. */
export function studyTimeText(seconds: number): string {
  if (seconds <= 60) return ''
  const all = Math.floor(seconds / 60)
  const hours = all > 60 ? Math.floor(all / 60) : 0
  const minutes = all - hours * 60 + (seconds % 60 >= 30 ? 1 : 0)
  return (hours ? hours + texts.time.hour : '') + (minutes ? minutes + texts.time.minutes : '')
}
