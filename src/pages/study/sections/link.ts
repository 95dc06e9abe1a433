/*
 * Opens sections that are pages of their own. `link` takes the address from the section and goes
 * through `openPage`, which chooses between the phone's page and the app's `CourseUrl` screen;
 * `courseWare` fetches its address and goes to that screen directly. In a preview, the screen gets
 * no section, and no recorder starts.
 */
import { fetchCourseWare, type Section } from '@/api/study'
import { replaceToken } from '@/commons/addresses'
import { mayOpen } from '@/commons/mayOpen'
import { openScreen } from '@/commons/navigation'
import { hasShell, startPlugin } from '@/commons/plugin'
import { jumpToUrl } from '@/store/openLink'
import { StudyRecorder } from '@/store/study/studyRecorder'
import { webAddress } from '../webAddress'
import type { CourseVisit, Elsewhere } from './section'

const outsideCourse = 10

export const link: Elsewhere = {
  async open(section, visit) {
    const { url = '' } = section
    await openPage(visit.course.source === outsideCourse ? replaceToken(url) : url, section, visit)
  },
}

export const courseWare: Elsewhere = {
  async open(section, visit) {
    const { viewUrl } = await fetchCourseWare(section.resourceId)
    // The visit may have lost its interest while the address was being fetched.
    if (visit.isWanted()) await showPage(viewUrl, section, visit, true)
  },
}

/** Spreadsheets get their watermark in the app's own frame; other pages open in the phone's, where there is one. */
export async function openPage(url: string, section: Section, visit: CourseVisit): Promise<void> {
  const address = webAddress({ url }) ?? url
  // A refused address ends here, and the caller hears nothing of it.
  if (!mayOpen(address)) return
  const isSheet = /^xlsx?$/i.test(section.fileType ?? '')
  if (!isSheet && hasShell()) return visitPage(address, section, visit)
  // A sheet never gets to `jumpToUrl`; for other pages, its answer decides whether a screen is
  // still needed.
  const isOutside = isSheet || (await jumpToUrl(address, { onlyInApp: true })).end === 'outside'
  if (isOutside) await showPage(address, section, visit, isSheet)
}

async function showPage(
  url: string,
  section: Section,
  { isPreview }: CourseVisit,
  isConverted: boolean,
): Promise<void> {
  const { name } = section
  const values = { section: isPreview ? undefined : section, isConverted }
  await openScreen('CourseUrl', values, { query: { url, name } })
}

/** The phone's page lies over the app until the learner closes it. */
async function visitPage(address: string, section: Section, { isPreview }: CourseVisit): Promise<void> {
  const recorder = isPreview ? undefined : new StudyRecorder(section, { isInNativeViewer: true })
  try {
    // Settles when the plugin calls `done` or `failed`, so the recorder runs until then.
    await new Promise((done, failed) =>
      startPlugin('visitUrl', { params: [address, section.name], done, failed }),
    )
  } finally {
    // Also after a failure, which still reaches the caller. Nobody waits for the recorder.
    void recorder?.end()
  }
}
