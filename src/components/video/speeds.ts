import { showMessageBox } from '@/commons/messageBox'
import { startPlugin } from '@/commons/plugin'
import { ownId } from '@/commons/root'
import { readJson, writeJson } from '@/commons/storage'
import { playerTexts } from './playerTexts'

export const speeds = [2, 1.5, 1]

export function speedLabel(speed: number): string {
  return `${speed.toFixed(1)}x`
}

/** Before the first choice of a speed every learner hears how study time counts, once. */
export async function explainSpeed(): Promise<void> {
  const userId = ownId()
  if (!userId || readJson<{ VIDEO_SPEED_OFF?: boolean }>(userId)?.VIDEO_SPEED_OFF) return
  writeJson(userId, { VIDEO_SPEED_OFF: true })
  startPlugin('storageSaveNativeCache')
  await showMessageBox({
    title: '',
    message: playerTexts.speedNotice,
    confirmText: playerTexts.speedNoticeRead,
  })
}
