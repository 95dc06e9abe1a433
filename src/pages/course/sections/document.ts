import { getDownEncodeAuthAction } from '@/api/files'
import { isUndecided } from '@/commons/failure'
import { openScreen } from '@/commons/navigation/screens'
import { startPlugin } from '@/commons/plugin'
import { atMost } from '@/commons/time/wait'
import { patienceMilliseconds } from '@/store/download/openCopy'
import { localCopyOf } from '../downloads'
import { openPage } from './link'
import type { Elsewhere } from './section'

/**
 * The platform shows some documents by a page of its own. Of the others, a copy on the phone opens there, also where
 * the platform doesn't answer, and the app shows what wasn't downloaded.
 */
export const pdf: Elsewhere = {
  async open(section, visit) {
    const { resourceId, name } = section
    const copy = await localCopyOf(section)
    const answer = getDownEncodeAuthAction({ id: resourceId })
    const url = copy ? await promptly(answer) : (await answer).url
    if (!visit.isWanted()) return
    if (url) return openPage(url, section, visit, { isConverted: true })
    if (copy) return visit.view(() => openOnPhone(copy, name))
    const studied = visit.isPreview ? undefined : section
    await openScreen('CoursePDF', { id: resourceId, fileName: name, section: studied })
  },
}

/** Nobody waits for a silent platform who has the file already. */
async function promptly(answer: Promise<{ url?: string }>): Promise<string | undefined> {
  try {
    return (await atMost(patienceMilliseconds, answer))?.url
  } catch (failure) {
    if (isUndecided(failure)) return undefined
    throw failure
  }
}

/** Ends when the learner has closed it. */
function openOnPhone(path: string, name: string): Promise<unknown> {
  return new Promise((done, failed) => startPlugin('openPDF', { params: [path, name], done, failed }))
}
