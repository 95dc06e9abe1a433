import { visitPage } from '@/commons/address/showOutsidePage'
import { openScreen } from '@/commons/navigation/screens'
import { hasShell } from '@/commons/plugin'
import { jumpToUrl } from './openLink'

/** Opens the page that the platform has made from a file. */
export async function openFileView(url: string, name: string): Promise<void> {
  // Spreadsheets get their watermark in the app's own viewer, also on a phone.
  const isSheet = name.indexOf('xls') > 0
  if (!isSheet && hasShell()) return void visitPage(url, name).catch(console.warn)
  const isOutside = isSheet || (await jumpToUrl(url, { title: name, onlyInApp: true })).end === 'outside'
  if (isOutside) await openScreen('CourseUrl', { isConverted: true }, { query: { url, name } })
}
