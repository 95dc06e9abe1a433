import { knowledgeTypes, type KnowledgeType } from '@/api/knowledge'

const { mp4, mp3, doc, pdf, excel, ppt, epub, txt, zip } = knowledgeTypes

const kinds: Record<string, KnowledgeType> = {
  mp4,
  mp3,
  doc,
  docx: doc,
  pdf,
  xls: excel,
  xlsx: excel,
  ppt,
  pptx: ppt,
  epub,
  txt,
  htm: zip,
  html: zip,
}

/** By a file's ending. An address typed by hand names none. */
export function kindOf(extension = ''): KnowledgeType {
  return kinds[extension.toLowerCase()] ?? knowledgeTypes.other
}

export function isPicture(extension = ''): boolean {
  return /^(jpe?g|png|gif|webp|bmp)$/i.test(extension)
}

/** What an icon can show of a file. A picture is no kind of knowledge of its own. */
export type IconKind = KnowledgeType | 'picture'

export function iconKindOf(extension = ''): IconKind {
  return isPicture(extension) ? 'picture' : kindOf(extension)
}
