import { uploadFile, uploadPaths, type UploadedFile, type UploadOptions } from '@/api/files'
import { isChromeOnAndroid } from '../env'
import { failureText } from '../failure'
import { letLoad } from '../phone/letLoad'
import { atMost } from '../time/wait'
import type { Call } from './call'

export type MediaKind = 'photo' | 'video'

type Item = {
  type: MediaKind
  /** How many files the learner may choose: on Android, on iOS. */
  num?: number
  canSelNum?: number
  mode?: 'single' | 'multiple'
  /** A fresh picture, not one from the album. */
  byCamera?: boolean
}

/** Lets the learner choose files, uploads them, and answers as the phone's own picker does. */
export async function pickAndUpload(
  items: Item[],
  { done, failed }: Pick<Call, 'done' | 'failed'>,
  isAndroid: boolean,
): Promise<void> {
  const offered = items.filter((item) => countOf(item) > 0)
  const most = Math.max(1, ...offered.map(countOf))
  const chosen = await chooseFiles(
    offered.map(({ type }) => type),
    { isSingle: most === 1, byCamera: offered[0]?.byCamera },
  )
  const files = chosen.slice(0, most)
  const [first] = files
  if (!first) return

  if (isAndroid) done(items[0]?.byCamera ? '-1' : '1')
  else done('0')
  try {
    if (isVideo(first)) {
      const video = await uploadFile(first, uploadPaths.uploadVideo)
      done(isAndroid ? JSON.stringify([[video]]) : { ...video, uploadReource: 'video' })
      const cover = await uploadFile(await coverOf(first), uploadPaths.uploadPhoto)
      done(isAndroid ? JSON.stringify([[cover]]) : { ...cover, uploadReource: 'videoCover' })
      return
    }
    const photos = await Promise.all(files.map((file) => uploadFile(file, uploadPaths.uploadPhoto)))
    const isSingle = items.find(({ type }) => type === 'photo')?.mode === 'single'
    if (isAndroid) done(JSON.stringify(photos.map((photo) => [photo])))
    else done(isSingle ? photos[0] : photos)
  } catch (failure) {
    if (isAndroid) done('0')
    else failed(failureText(failure))
  }
}

function countOf(item: Item): number {
  return item.num ?? item.canSelNum ?? 1
}

export function isVideo(file: File): boolean {
  return file.type.startsWith('video/')
}

/**
 * Right within a tap, or the browser shows nothing. Empty when the learner changed their mind. Choosers may offer other
 * files, too: those are left out, but not one whose kind the phone doesn't tell.
 */
export function chooseFiles(
  kinds: readonly MediaKind[],
  { isSingle, byCamera }: { isSingle: boolean; byCamera?: boolean },
): Promise<File[]> {
  const field = document.createElement('input')
  field.type = 'file'
  field.hidden = true
  const types = kinds.map((kind) => (kind === 'photo' ? 'image/' : 'video/'))
  field.accept = types.map((type) => `${type}*`).join()
  // For pictures alone, it opens an album without a camera. No file is of this kind, but it then offers both.
  if (isChromeOnAndroid && !byCamera) field.accept += ',android/allowCamera'
  field.multiple = !isSingle
  if (byCamera) field.setAttribute('capture', 'user')
  // iPhones may forget a field that isn't part of the page before the learner has chosen anything.
  document.body.append(field)
  return new Promise<File[]>((resolve) => {
    field.addEventListener('change', () => resolve([...(field.files ?? [])]))
    field.addEventListener('cancel', () => resolve([]))
    field.click()
  })
    .then((files) => files.filter(({ type }) => !type || types.some((wanted) => type.startsWith(wanted))))
    .finally(() => field.remove())
}

/** A photo, or a film with its cover: a film that gives no picture goes without one. */
export async function sendMedia(
  file: File,
  options: UploadOptions,
): Promise<{ file: UploadedFile; cover?: UploadedFile }> {
  if (!isVideo(file)) return { file: await uploadFile(file, uploadPaths.uploadPhoto, options) }
  const film = await uploadFile(file, uploadPaths.uploadVideo, options)
  // It may go without a cover: nobody sends a whole film again for that.
  const cover = await coverOf(file)
    .then((picture) => uploadFile(picture, uploadPaths.uploadPhoto, { signal: options.signal }))
    .catch((reason: unknown) => console.warn('No cover:', reason))
  return { file: film, ...(cover && { cover }) }
}

/** Some browsers never say that they can't read a film. */
const coverPatienceMilliseconds = 10_000

/** A picture from the video's first second. */
async function coverOf(video: File): Promise<File> {
  const player = document.createElement('video')
  player.muted = true
  player.playsInline = true
  player.preload = 'auto'
  player.src = URL.createObjectURL(video)
  letLoad(player)
  try {
    await new Promise((resolve, reject) => {
      player.addEventListener('seeked', resolve)
      player.addEventListener('error', reject)
      player.addEventListener('loadedmetadata', () => (player.currentTime = Math.min(1, player.duration / 2)))
      setTimeout(reject, coverPatienceMilliseconds, new Error('The video shows nothing.'))
    })
    // Safari says so before it has the picture, and Chrome may draw a paused film no more.
    await atMost(300, new Promise((drawn) => player.requestVideoFrameCallback?.(drawn)))
    const canvas = document.createElement('canvas')
    canvas.width = player.videoWidth
    canvas.height = player.videoHeight
    canvas.getContext('2d')?.drawImage(player, 0, 0)
    const picture = await new Promise<Blob | null>((resolve) => canvas.toBlob(resolve, 'image/jpeg', 0.8))
    if (!picture) throw new Error('The video gave no picture.')
    return new File([picture], `${video.name}.jpg`, { type: 'image/jpeg' })
  } finally {
    URL.revokeObjectURL(player.src)
  }
}
