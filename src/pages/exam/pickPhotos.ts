import type { UploadedFile } from '@/api/files'
import { isAndroid } from '@/commons/env'
import { startPlugin } from '@/commons/plugin'

/** What the phone tells before the photos themselves: the picker is open, it is uploading. */
const pickerOpen = '-2'
const uploadStates = isAndroid ? ['-1', '1'] : ['0']

type Progress = { uploading: () => void; done: (photos: UploadedFile[]) => void; failed: () => void }

/**
 * Lets the learner shoot or choose up to `most` photos, which the phone uploads. Whoever picks none hears nothing. With
 * `byCamera`, photos that were taken before don't do.
 */
export function pickPhotos(
  most: number,
  { uploading, done, failed }: Progress,
  { byCamera = false } = {},
): void {
  const item = { type: 'photo', url: '', screenSwitch: true, ...(byCamera && { byCamera }) }
  startPlugin('openMedia', {
    androidParams: [{ ...item, num: most }],
    iosParams: [{ ...item, canSelNum: most, mode: byCamera ? 'single' : 'multiple' }],
    failed,
    done: (answer: unknown) => {
      if (answer === pickerOpen) return
      if (uploadStates.includes(answer as string)) return uploading()
      if (answer === '0') return failed()
      const photos = typeof answer === 'string' ? (JSON.parse(answer) as UploadedFile[][]).flat() : answer
      done([photos as UploadedFile | UploadedFile[]].flat())
    },
  })
}
