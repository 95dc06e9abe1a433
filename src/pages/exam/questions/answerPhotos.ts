import { computed, effectScope, shallowReactive, watch, type ComputedRef } from 'vue'
import type { AnswerImage } from '@/api/exam'
import type { UploadedFile } from '@/api/files'
import { getModuleCoverUrl } from '@/commons/address/addresses'
import { root } from '@/commons/root'
import { encrypt } from '@/commons/session/crypto'
import { showWaiting } from '@/commons/toast'
import { mediaStrings } from '@/components/media/mediaTexts'
import { useUploads, type Uploads } from '@/components/media/useUploads'
import type { ExamSitting } from '@/store/exam/examSitting'
import type { Question } from '@/store/exam/paper'

export const mostPhotos = 6

export type AnswerPhotos = {
  /** The photos of one question that haven't arrived yet, and the way to add more. */
  of: (question: Question) => Uploads
  /** All photos that haven't arrived. They are in this page only. */
  missing: ComputedRef<MissingPhotos>
  /** Waits for what is on its way, so long at most; tells how many are missing then. */
  arrive: (longest: number) => Promise<number>
}

/** `failed`: some don't come through, for want of a network or for good. */
export type MissingPhotos = 'none' | 'underWay' | 'failed'

/**
 * Photos on their way to the answers of a paper. They are the page's: turning to another question ends no upload, and
 * the page waits for them before the paper is handed in.
 */
export function useAnswerPhotos(sitting: ExamSitting): AnswerPhotos {
  const scope = effectScope()
  const uploads = shallowReactive(new Map<string, Uploads>())
  const underWay = computed(() => [...uploads.values()].flatMap(({ list }) => list.value))
  const isWaiting = computed(() =>
    underWay.value.some(({ state }) => state === 'waiting' || state === 'sending'),
  )
  const missing = computed((): MissingPhotos => {
    if (!underWay.value.length) return 'none'
    return underWay.value.some(({ state }) => state === 'failed') ? 'failed' : 'underWay'
  })

  function createFor({ id }: Question): Uploads {
    // The paper may be read anew.
    const count = (): number => {
      const questions = sitting.state.paper?.questions ?? []
      const question = questions.flatMap((each) => [each, ...each.subs]).find((each) => each.id === id)
      return question?.answerRecord.answerImageList.length ?? 0
    }
    return useUploads({
      most: () => mostPhotos - count(),
      covers: () => sitting.openCamera(),
      take: ({ file }) => sitting.addPhoto(id, imageOf(file, count())),
    })
  }

  return {
    of(question) {
      const known = uploads.get(question.id)
      if (known) return known
      const created = scope.run(() => createFor(question))!
      uploads.set(question.id, created)
      return created
    },
    missing,
    async arrive(longest) {
      if (root.isConnectNetwork) for (const { resend } of uploads.values()) resend()
      if (isWaiting.value) {
        const endWaiting = showWaiting(mediaStrings.stillSending, { locksPage: true })
        let end = (): void => undefined
        const arrived = new Promise<void>((resolve) => (end = resolve))
        const stopWatching = watch(isWaiting, end)
        const timer = setTimeout(end, longest)
        await arrived
        clearTimeout(timer)
        stopWatching()
        endWaiting()
      }
      return underWay.value.length
    },
  }
}

function imageOf({ id, path }: UploadedFile, sort: number): AnswerImage {
  return { attachmentId: id, path: encrypt(path), urlPath: getModuleCoverUrl(path, 'exam'), sort }
}
