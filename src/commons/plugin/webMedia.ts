import { uploadPaths, type UploadedFile } from '@/api/files'
import { failureText } from '../failure'
import { request } from '../request'
import type { Call } from './call'

type Item = {
  type: 'photo' | 'video'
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
  const files = await chooseFiles(items)
  const [first] = files
  if (!first) return
  const isVideo = first.type.startsWith('video/')

  if (isAndroid) done(items[0]?.byCamera ? '-1' : '1')
  else done('0')
  try {
    if (isVideo) {
      const video = await upload(first, uploadPaths.uploadVideo)
      done(isAndroid ? JSON.stringify([[video]]) : { ...video, uploadReource: 'video' })
      const cover = await upload(await coverOf(first), uploadPaths.uploadPhoto)
      done(isAndroid ? JSON.stringify([[cover]]) : { ...cover, uploadReource: 'videoCover' })
      return
    }
    const photos = await Promise.all(files.map((file) => upload(file, uploadPaths.uploadPhoto)))
    const isSingle = items.find(({ type }) => type === 'photo')?.mode === 'single'
    if (isAndroid) done(JSON.stringify(photos.map((photo) => [photo])))
    else done(isSingle ? photos[0] : photos)
  } catch (failure) {
    if (isAndroid) done('0')
    else failed(failureText(failure))
  }
}

/** Empty when the learner changed his mind. */
function chooseFiles(items: Item[]): Promise<File[]> {
  const offered = items.filter((item) => (item.num ?? item.canSelNum ?? 1) > 0)
  const most = Math.max(1, ...offered.map((item) => item.num ?? item.canSelNum ?? 1))
  const field = document.createElement('input')
  field.type = 'file'
  field.accept = offered.map(({ type }) => (type === 'photo' ? 'image/*' : 'video/*')).join()
  field.multiple = most > 1
  if (offered[0]?.byCamera) field.setAttribute('capture', 'user')
  return new Promise((resolve) => {
    field.addEventListener('change', () => resolve([...(field.files ?? [])].slice(0, most)))
    field.addEventListener('cancel', () => resolve([]))
    field.click()
  })
}

async function upload(file: File, path: string): Promise<UploadedFile> {
  const form = new FormData()
  form.append('file', file)
  const [uploaded] = await request.post<UploadedFile[]>(path, form)
  if (!uploaded) throw new Error('The upload was answered without a file.')
  return uploaded
}

/** A picture from the video's first second. */
async function coverOf(video: File): Promise<File> {
  const player = document.createElement('video')
  player.muted = true
  player.src = URL.createObjectURL(video)
  try {
    await new Promise((resolve, reject) => {
      player.addEventListener('seeked', resolve)
      player.addEventListener('error', reject)
      player.addEventListener('loadedmetadata', () => (player.currentTime = Math.min(1, player.duration / 2)))
    })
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
