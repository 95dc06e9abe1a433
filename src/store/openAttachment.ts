import { sectionTypes, type Attachment } from '@/api/course'
import { fetchFile } from '@/api/files'
import { getResourceUrl } from '@/commons/address/addresses'
import { showFailure } from '@/commons/failure'
import { showMessageBox } from '@/commons/messageBox'
import { askHere } from '@/commons/navigation/askHere'
import { openScreen } from '@/commons/navigation/screens'
import { stillWanted } from '@/commons/navigation/stillWanted'
import { defineTexts } from '@/commons/texts'
import { openBook, type Reading } from './openBook'
import { openFileView } from './openFileView'

const texts = defineTexts({
  zh: { noZip: '暂不支持zip查看', unknown: '对不起，文档类型不支持在App中打开' },
  en: {
    noZip: 'Cannot view zip via mobile app',
    unknown: 'Sorry, we cannot open the file in App as it does not fit for the format.',
  },
})

type Kind = {
  isVisitor?: boolean
  /** The platform is told its title, and its page opens in the app. */ isOfClass?: boolean
}

/**
 * Opens a file that comes with a course, a class or a learning path in the viewer of its kind. `reading` tells how
 * e-books are treated. Visitors read the same of every kind that can't be opened.
 */
export async function openAttachment(
  file: Omit<Attachment, 'id'>,
  { isVisitor, isOfClass, ...reading }: Pick<Reading, 'asksFirst' | 'listedAs'> & Kind = {},
): Promise<void> {
  const { attachmentId: id, name, attachmentType } = file
  const type = Number(attachmentType)
  if (type === sectionTypes.scorm || type === sectionTypes.other) {
    const isNamed = type === sectionTypes.scorm && !isVisitor
    return void showMessageBox({ message: isNamed ? texts.noZip : texts.unknown })
  }

  const isWanted = stillWanted()
  try {
    if (type === sectionTypes.image) {
      const { configId, path } = await askHere(() => fetchFile(id))
      const src = getResourceUrl(configId, 'viewUrl', path)
      return void (await openScreen('course-detail-photo', {}, { query: { src, name } }))
    }
    if (type === sectionTypes.epub) return await openBook(id, { ...reading, isWanted })
    const asked = isOfClass ? { id, title: name, fromZS: true } : { id }
    if (await openFileView(asked, name)) return
    if (type === sectionTypes.pdf) await openScreen('CoursePDF', { id, fileName: name })
    else await openScreen('subject-details-download', { id, name, type: String(type) })
  } catch (failure) {
    if (isWanted()) showFailure(failure)
  }
}
