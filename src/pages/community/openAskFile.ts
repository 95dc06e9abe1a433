import type { AskAttachment } from '@/api/community/records'
import { commonsStrings } from '@/commons/i18n'
import { openScreen } from '@/commons/navigation/screens'
import { showToast } from '@/commons/toast'
import { openFileView } from '@/store/openFileView'
import { askStrings } from './i18n'

/** How the community counts files. */
export const fileKinds = { video: 0, audio: 1, sheet: 4, epub: 6, other: 8, package: 9 } as const

/** The file that comes with a post. */
export async function openAskFile(file: AskAttachment): Promise<void> {
  const { attachmentId: id, attachType, name, title = name } = file
  if (attachType === fileKinds.other) return showToast(askStrings.askNotAvailable)
  if (attachType === fileKinds.package) return showToast(commonsStrings.lookRarFile)
  if (attachType === fileKinds.sheet && (await openFileView({ id }, title))) return
  await openScreen('AskFiler', { id, type: String(attachType), name })
}
