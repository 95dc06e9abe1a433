import { isUndecided } from '@/commons/failure'
import { openScreen, type Way } from '@/commons/navigation/screens'
import { stillHere } from '@/commons/navigation/stillHere'
import { ownId } from '@/commons/root'
import { useDownloadStore } from './download'
import { itemIdOf, type DownloadRecord } from './downloadRecord'

/** On a weak network, a file that lies on the phone doesn't wait longer for the platform. */
export const patienceMilliseconds = 5000

/** Opens a complete download of a course or of the knowledge base from the phone. */
export async function openCopy(record: DownloadRecord, way?: Way): Promise<void> {
  const isCourse = record.type === 'course'
  const screen = {
    url: record.url,
    id: isCourse ? record.childId : itemIdOf(record),
    type: isCourse ? 'course' : 'knowledge',
    resType: isCourse ? record.extention : endingOf(record.url),
    noTimeFlag: !isCourse,
  } as const
  await openScreen('profile-offline', screen, way)
}

/** For the page of a knowledge item: makes way for the newest copy on the phone when the platform doesn't answer. */
export async function orFromPhone<Answer>(
  { id, isOfLibrary }: { id: string; isOfLibrary?: boolean },
  answer: Promise<Answer>,
): Promise<Answer> {
  const isHere = stillHere()
  const isSilent = answer.then(() => false, isUndecided)
  const patienceEnds = new Promise<true>((end) => setTimeout(() => end(true), patienceMilliseconds))
  if (!(await Promise.race([isSilent, patienceEnds]))) return answer

  const store = useDownloadStore()
  const editions = Object.entries(store.downloadListInfo).filter(([, download]) => {
    const isOwn = download.type === 'knowledge' && download.userId === ownId()
    return isOwn && itemIdOf(download) === id && !!download.isOfLibrary === !!isOfLibrary
  })
  for (const [key, record] of editions.reverse()) {
    if (!(await store.findFile(key))) continue
    if (isHere()) await openCopy(record, { replace: true })
    break
  }
  return answer
}

/** Office documents are kept as PDF, but under their own name. */
function endingOf(url: string): string {
  const [address = ''] = url.split('?')
  return address.slice(address.lastIndexOf('.') + 1)
}
