import type { UploadedFile } from '@/api/files'
import { isAndroid } from '../env'
import { cameraRefusal } from './cameraRefusal'
import { startPlugin } from './index'
import type { MediaKind } from './webMedia'

export type PickerWish = {
  kinds: readonly MediaKind[]
  /** How many photos may be chosen now. */
  most: number
  /** The screen never wants more than one: a head portrait, a cover. */
  isSingle: boolean
  /** Films may be long. */
  isLong?: boolean
  /** A fresh picture, not one from the album. */
  byCamera?: boolean
  /** A fresh film: the phone's recorder opens at once. */
  byRecorder?: boolean
  /** The shell counts who leaves the app, for exams: this isn't leaving. */
  isPartOfExam?: boolean
}

/** What the picker of the phone's shell tells, the same on Android and iOS. Who chooses nothing is never heard of. */
export type PickerNews = {
  /** For an exam: camera or album open now. Before, the phone may have asked whether the app may use them. */
  covers?: () => void
  /** The phone has begun to upload what was chosen. */
  sends: () => void
  /** Photos arrive together; a film comes first, its cover after it. */
  arrives: (files: UploadedFile[], as: MediaKind | 'cover') => void
  fails: (reason?: string) => void
}

export function openPhonePicker(wish: PickerWish, news: PickerNews): void {
  const { kinds, most, isSingle, isLong = false, byCamera, byRecorder, isPartOfExam } = wish
  let awaitsCover = false
  const countOf = (type: MediaKind): number => (type === 'photo' ? most : 1)
  const shared = (type: MediaKind): object => ({
    type,
    url: '',
    ...(isPartOfExam && { screenSwitch: true }),
    ...(byCamera && { byCamera }),
    ...(type === 'video' && { isLong }),
  })

  startPlugin(byRecorder ? 'openShortVideo' : 'openMedia', {
    androidParams: byRecorder
      ? [{ videoNum: 0, isLongVideo: isLong }]
      : kinds.map((type) => ({ ...shared(type), num: countOf(type) })),
    iosParams: kinds.map((type) => ({
      ...shared(type),
      canSelNum: countOf(type),
      ...(type === 'photo' && { mode: isSingle ? 'single' : 'multiple' }),
    })),
    done(answer: string | Picked | Picked[]) {
      if (answer === '-2') return news.covers?.()
      if (answer === '-1' || answer === (isAndroid ? '1' : '0')) return news.sends()
      if (answer === '0') return news.fails()
      const files = filesOf(answer)
      const kind = kindOf(files[0])
      awaitsCover = kind === 'video'
      news.arrives(files, kind)
    },
    failed: (reason?: string) => news.fails(cameraRefusal(reason)),
  })

  function kindOf(file: Picked | undefined): MediaKind | 'cover' {
    if (awaitsCover) return 'cover'
    if (!kinds.includes('video')) return 'photo'
    if (file?.uploadReource) return file.uploadReource === 'video' ? 'video' : 'cover'
    return !kinds.includes('photo') || isFilmPath(file?.path) ? 'video' : 'photo'
  }
}

/** On iOS a film and its cover say which they are. */
type Picked = UploadedFile & { uploadReource?: 'video' | 'videoCover' }

/** Android: the JSON text of a list with a list for each file. iOS: one record, or a list of them. */
function filesOf(answer: string | Picked | Picked[]): Picked[] {
  if (typeof answer === 'string') return (JSON.parse(answer) as Picked[][]).flatMap(([file]) => file ?? [])
  return Array.isArray(answer) ? answer : [answer]
}

export function isFilmPath(path = ''): boolean {
  return /\.(mp4|mov|m4v|3gp|webm)$/i.test(path)
}
