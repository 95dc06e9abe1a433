/** Sound or film that an author attached to a question: a picture in its text stands for it. */
export type QuestionMedia = { mediaId: string; mediaType: string }

const firstPicture = /<img id="preview-([^"\n]*)".*?class="video-img".*?\/>/i
const everyPicture = /<img id="preview-[^"\n]*".*?class="video-img".*?>/g

/** The first media item of a question's text; empty where it has none. */
export function setMediaData(text: string | undefined): QuestionMedia {
  const [mediaId = '', , mediaType = ''] = firstPicture.exec(text ?? '')?.[1]?.split(',') ?? []
  return { mediaId, mediaType }
}

/** The text with an empty place where the player belongs. */
export function deleteQueImg(text: string, mediaId: string): string {
  return text.replace(everyPicture, () => `<div id="viode-slot-${mediaId}"></div>`)
}
