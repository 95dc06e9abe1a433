import { computed, effectScope, shallowReactive, watch } from 'vue'
import type { AnswerImage } from '@/api/exam'
import type { UploadedFile } from '@/api/files'
import { getModuleCoverUrl } from '@/commons/address/addresses'
import { encrypt } from '@/commons/session/crypto'
import { showWaiting } from '@/commons/toast'
import { mediaStrings } from '@/components/media/mediaTexts'
import { useUploads, type Uploads } from '@/components/media/useUploads'
import type { ExamSitting } from '@/store/exam/examSitting'
import type { Question } from '@/store/exam/paper'

export const mostPhotos = 6

export type AnswerPhotos = {
  /** Of one question: those that haven't arrived yet, and the way to more. */
  of: (question: Question) => Uploads
  /** Some are still on their way. */
  isWaiting: () => boolean
  /** Waits for what is on its way, so long at most; tells how many are missing then. */
  arrive: (longest: number) => Promise<number>
}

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
    isWaiting: () => isWaiting.value,
    async arrive(longest) {
      if (isWaiting.value) {
        const endWaiting = showWaiting(mediaStrings.stillSending.photo)
        await new Promise<void>((resolve) => {
          const timer = setTimeout(resolve, longest)
          const stop = watch(isWaiting, () => {
            clearTimeout(timer)
            stop()
            resolve()
          })
        })
        endWaiting()
      }
      return underWay.value.length
    },
  }
}

function imageOf({ id, path }: UploadedFile, sort: number): AnswerImage {
  return { attachmentId: id, path: encrypt(path), urlPath: getModuleCoverUrl(path, 'exam'), sort }
}
