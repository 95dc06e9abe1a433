import {
  computed,
  onScopeDispose,
  ref,
  toValue,
  watch,
  type ComputedRef,
  type DeepReadonly,
  type MaybeRefOrGetter,
  type Ref,
} from 'vue'
import type { UploadedFile } from '@/api/files'
import { getModuleCoverUrl } from '@/commons/address/addresses'
import { hasSessionEnded, isUndecided } from '@/commons/failure'
import { allowScreenAwake, useScreenAwake } from '@/commons/phone/useScreenAwake'
import { hasShell } from '@/commons/plugin'
import { isFilmPath, openPhonePicker } from '@/commons/plugin/phonePicker'
import { chooseFiles, isVideo, sendMedia, type MediaKind } from '@/commons/plugin/webMedia'
import { roughly } from '@/commons/time/wait'
import { whenBackOnline } from '@/commons/whenBackOnline'
import { showToast } from '@/commons/toast'
import { useLossNote } from './lossNote'
import { mediaStrings } from './mediaTexts'
import { smallerPhoto } from './smallerPhoto'

/** A photo or film that the learner has chosen, from the first moment until the platform has it. */
export type Upload = {
  id: number
  kind: MediaKind
  state: 'waiting' | 'sending' | 'failed' | 'done'
  /** From 0 to 1. The phone's own picker doesn't tell. */
  progress?: number
  /** Address of a small picture; empty where there is none yet. */
  preview: string
  /** What the platform has taken in; for a film its cover, too. */
  file?: UploadedFile
  cover?: UploadedFile
}

export type UploadWish = {
  /**
   * How many may stand here at once. A plain 1: never more, as for a portrait. What a function tells is the room that
   * others have left.
   */
  most: MaybeRefOrGetter<number>
  /** Photos alone, unless the screen says otherwise. */
  kinds?: readonly MediaKind[]
  /** Films may be long. */
  isLong?: MaybeRefOrGetter<boolean>
  /** The screen keeps finished files elsewhere, in an editor, say: each is handed over once, in the chosen order. */
  take?: (upload: Upload & { file: UploadedFile }) => void
  /**
   * The draft that keeps the finished files: those that stand there come back with it, and once it is emptied, they are
   * gone here, too.
   */
  keptIn?: Ref<readonly UploadedFile[]>
  /**
   * Camera or album are about to lie over the app: for an exam, which counts who leaves it. A phone says so once more as
   * they open.
   */
  covers?: () => void
  /** What is said when more were chosen than there is room for: the first are kept, or with `allOrNone` not one. */
  tooMany?: MaybeRefOrGetter<string>
  allOrNone?: boolean
}

export type Uploads = {
  list: DeepReadonly<Ref<Upload[]>>
  /** What the platform has, in the chosen order. */
  files: ComputedRef<UploadedFile[]>
  /** There is room for more. */
  canAdd: ComputedRef<boolean>
  /** Why the screen can't be handed in yet, in words; empty when it can. */
  pending: ComputedRef<string>
  /** Opens album and camera. Call it right within the tap. */
  choose: () => void
  /** Opens the phone's recorder for a film. */
  record: () => void
  retry: (id: number) => void
  /** Tries again what the network has held up. It happens by itself, too, once there is one. */
  resend: () => void
  /** Takes it off, and ends its upload. */
  remove: (id: number) => void
}

type Entry = Upload & {
  source?: File
  /** What is sent of it: another try need not draw it again. */
  smaller?: File
  stop?: AbortController
  /** The network has held this upload up, and the learner has read so: when another try fails, they hear nothing. */
  isHeldUp?: boolean
}

/** A line that has carried nothing for so long is dead, even if the phone hasn't noticed. */
const silenceMilliseconds = 30_000
/** Once everything has left the phone, the platform may take its time. */
const longestAnswerMilliseconds = 480_000
/** A weak network doesn't tell when it is better, nor does a platform at which a whole exam has sent its photos. */
const resendMilliseconds = 30_000
/** The phone's own picker has promised files, and says nothing more. */
const longestUploadMilliseconds = 600_000
let lastId = 0

/**
 * Photos and films for any screen, on Android, on an iPhone and in a browser: they are uploaded one after another,
 * can be taken back, and go on when a lost network returns. `UploadTiles` shows them.
 *
 *     const photos = useUploads({ most: 3 })
 *     await send({ attachmentIds: photos.files.value.map(({ path }) => path) })
 */
export function useUploads(wish: UploadWish): Uploads {
  const { kinds = ['photo'] } = wish
  const isPartOfExam = !!wish.covers
  const list = ref<Entry[]>([])
  const room = (): number => toValue(wish.most) - list.value.length
  const find = (id: number): Entry | undefined => list.value.find((entry) => entry.id === id)

  let nextTry: ReturnType<typeof setTimeout> | undefined
  onScopeDispose(() => {
    clearTimeout(nextTry)
    list.value.slice().forEach(({ id }) => remove(id))
  })
  whenBackOnline(resend)
  // An iPhone that locks itself breaks them off.
  useScreenAwake(() => list.value.some(({ state }) => state === 'waiting' || state === 'sending'))

  /** Camera or album lie over the page. Not all of them tell when the learner has changed their mind. */
  const isChoosing = ref(false)
  useLossNote(() => isChoosing.value || list.value.some(({ state }) => state !== 'done'))

  function add(entry: Omit<Entry, 'id'>): Entry {
    list.value.push({ ...entry, id: (lastId += 1) })
    isChoosing.value = false
    return list.value[list.value.length - 1]!
  }

  const files = computed(() =>
    list.value.flatMap(({ state, file }) => (state === 'done' && file ? [file as UploadedFile] : [])),
  )
  const { keptIn } = wish
  if (keptIn) {
    const pathsOf = (files: readonly UploadedFile[]): string[] => files.map(({ path }) => path)
    const follow = (kept: readonly UploadedFile[]): void => {
      const [here, there] = [pathsOf(files.value), pathsOf(kept)]
      for (const { id, file } of list.value.filter(({ state }) => state === 'done'))
        if (!there.includes(file!.path)) remove(id)
      for (const file of kept.filter(({ path }) => !here.includes(path))) {
        const kind = isFilmPath(file.path) ? 'video' : 'photo'
        add({ kind, state: 'done', preview: kind === 'photo' ? previewOf(file) : '', file })
      }
    }
    watch(keptIn, follow, { immediate: true })
    watch(files, (files) => {
      if (pathsOf(files).join() !== pathsOf(keptIn.value).join())
        keptIn.value = files.map((file) => ({ ...file }))
    })
  }

  function choose(byRecorder = false): void {
    if (room() <= 0) return
    isChoosing.value = true
    // With the next touch, the page is in front again.
    document.addEventListener('pointerdown', () => (isChoosing.value = false), { capture: true, once: true })
    wish.covers?.()
    if (hasShell()) chooseOnPhone(byRecorder)
    else void chooseHere()
  }

  async function chooseHere(): Promise<void> {
    allowScreenAwake()
    const chosen = await chooseFiles(kinds, { isSingle: room() === 1 })
    const files = withRoom(chosen)
    for (const source of files) {
      const kind = isVideo(source) ? 'video' : 'photo'
      add({ kind, state: 'waiting', preview: URL.createObjectURL(source), source })
    }
    void sendWaiting()
  }

  function withRoom<Item>(items: readonly Item[]): Item[] {
    const kept = items.slice(0, Math.max(0, room()))
    if (kept.length === items.length) return kept
    showToast(toValue(wish.tooMany) ?? mediaStrings.tooMany(String(toValue(wish.most))))
    return wish.allOrNone ? [] : kept
  }

  /** One after another: each has the whole line, and they arrive in order. */
  let isSending = false
  async function sendWaiting(): Promise<void> {
    if (isSending) return
    isSending = true
    for (let next = nextWaiting(); next; next = nextWaiting()) await send(next)
    isSending = false
  }
  const nextWaiting = (): Entry | undefined => list.value.find(({ state }) => state === 'waiting')

  async function send(entry: Entry): Promise<void> {
    const stop = new AbortController()
    let silence: ReturnType<typeof setTimeout> | undefined
    const progress = (part: number): void => {
      entry.progress = part
      clearTimeout(silence)
      silence = setTimeout(() => stop.abort(), part < 1 ? silenceMilliseconds : longestAnswerMilliseconds)
    }
    Object.assign(entry, { state: 'sending', stop, progress: 0 })
    try {
      entry.smaller ??= await smallerPhoto(entry.source!)
      // Only from here on a silent line is a dead one.
      progress(0)
      finish(entry, await sendMedia(entry.smaller, { signal: stop.signal, progress }))
    } catch (failure) {
      if (find(entry.id)) holdUp(entry, failure)
    } finally {
      clearTimeout(silence)
    }
  }

  function holdUp(entry: Entry, failure: unknown): void {
    // A film begins anew each time, over mobile data, too: once more by itself, then it waits for a tap.
    const waitsForTap = entry.kind === 'video' && entry.isHeldUp && !!entry.progress
    if (entry.isHeldUp && !waitsForTap) entry.state = 'failed'
    else fail(entry, failure)
    entry.isHeldUp = !waitsForTap && isUndecided(failure)
    clearTimeout(nextTry)
    nextTry = setTimeout(resend, roughly(resendMilliseconds))
  }

  function resend(): void {
    for (const entry of list.value) if (entry.state === 'failed' && entry.isHeldUp) entry.state = 'waiting'
    void sendWaiting()
  }

  /** The phone chooses and uploads by itself: until it is done, one place stands for all that it sends. */
  function chooseOnPhone(byRecorder: boolean): void {
    let place: Entry | undefined
    const isTakenBack = (): boolean => !!place && !find(place.id)
    openPhonePicker(
      {
        kinds,
        most: room(),
        isSingle: wish.most === 1,
        isLong: toValue(wish.isLong),
        byRecorder,
        isPartOfExam,
      },
      {
        covers: wish.covers,
        sends() {
          if (place) return
          const { id } = (place = add({ kind: kinds[0] ?? 'photo', state: 'sending', preview: '' }))
          setTimeout(() => {
            const entry = find(id)
            if (entry?.state === 'sending') fail(entry, new Error('The phone has not answered.'))
          }, longestUploadMilliseconds)
        },
        fails(reason) {
          if (isTakenBack()) return
          // A film may go without its cover.
          if (place?.file) finish(place, { file: place.file })
          else if (place) fail(place, reason)
          else if (reason) showToast(reason)
        },
        arrives(files, as) {
          if (isTakenBack()) return
          const [first] = files
          if (as === 'photo') {
            if (place) remove(place.id)
            for (const file of withRoom(files))
              finish(add({ kind: as, state: 'sending', preview: previewOf(file) }), { file })
          } else if (as === 'video') {
            place ??= add({ kind: as, state: 'sending', preview: '' })
            Object.assign(place, { kind: as, file: first })
          } else if (place?.file) {
            place.preview = previewOf(first)
            finish(place, { file: place.file, cover: first })
          }
        },
      },
    )
  }

  function finish(entry: Entry, sent: { file: UploadedFile; cover?: UploadedFile }): void {
    if (!find(entry.id)) return
    Object.assign(entry, sent, { state: 'done', progress: 1 })
    if (!wish.take) return
    const taken = { ...entry, ...sent }
    remove(entry.id)
    wish.take(taken)
  }

  function fail(entry: Entry, reason: unknown): void {
    console.error(reason)
    entry.state = 'failed'
    if (hasSessionEnded(reason)) return
    showToast((typeof reason === 'string' && reason) || mediaStrings.failed)
  }

  function retry(id: number): void {
    const entry = find(id)
    if (entry?.state !== 'failed') return
    if (entry.source) {
      Object.assign(entry, { state: 'waiting', isHeldUp: false })
      void sendWaiting()
    } else {
      // The phone has kept nothing that could be sent again.
      remove(id)
      choose()
    }
  }

  function remove(id: number): void {
    const entry = find(id)
    if (!entry) return
    list.value.splice(list.value.indexOf(entry), 1)
    entry.stop?.abort()
    if (entry.source) URL.revokeObjectURL(entry.preview)
  }

  return {
    list,
    files,
    canAdd: computed(() => room() > 0),
    pending: computed(() => {
      const failed = list.value.find(({ state }) => state === 'failed')
      if (failed) return mediaStrings.someFailed[failed.kind]
      const underWay = list.value.find(({ state }) => state !== 'done')
      return underWay ? mediaStrings.tapAgain[underWay.kind] : ''
    }),
    choose: () => choose(),
    record: () => choose(true),
    retry,
    resend,
    remove,
  }
}

function previewOf(file: UploadedFile | undefined): string {
  return getModuleCoverUrl(file?.thumbnailPath || file?.path, 'course')
}
