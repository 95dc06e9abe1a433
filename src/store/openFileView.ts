import { getDownEncodeAuthAction, type ViewableFile } from '@/api/files'
import { openWebPage } from '@/commons/address/showOutsidePage'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { hasShell } from '@/commons/plugin'
import { jumpToUrl } from './openLink'

/**
 * Opens the page that the platform has made from a file. False: it has made none, and the app shows the file itself.
 *
 *     if (await openFileView({ id }, name)) return
 */
export async function openFileView(file: ViewableFile, name = file.title ?? ''): Promise<boolean> {
  const { url } = await askHere(() => getDownEncodeAuthAction(file))
  if (!url) return false
  // Spreadsheets get their watermark in the app's own viewer, also on a phone.
  const isForApp = file.fromZS || name.indexOf('xls') > 0
  if (!isForApp && hasShell()) void openWebPage(url, name).catch(console.warn)
  else if (isForApp || (await jumpToUrl(url, { title: name, onlyInApp: true })).end === 'outside') {
    const { id, knowledgeId, isKnowledge } = file
    const query = { url, name, id, knowledgeId, isKnowledge: isKnowledge ? 'true' : undefined }
    await openScreen('CourseUrl', { isConverted: true }, { query })
  }
  return true
}
