import type { Submission, SubmitDetailType } from '@/api/exam'
import { UA, isChrome, isWechat } from '@/commons/env'
import { startPlugin } from '@/commons/plugin'
import type { UnsentAnswer } from './answerCache'
import type { HandInReason } from './sitting'

const detailTypes: Record<HandInReason | 'saved', SubmitDetailType> = {
  saved: 1,
  learner: 2,
  timeUp: 3,
  administrator: 4,
  switches: 5,
  faceCheck: 2,
}

/** Answers on their way to the platform: saved, or handed in for a reason. */
export function submissionOf(
  reason: HandInReason | 'saved',
  examId: string,
  examRecordId: string,
  answers: UnsentAnswer[],
  questions: { of: number; answered: number },
  lastCacheTime: number | undefined,
): Submission {
  return {
    examId,
    examRecordId,
    submitType: reason === 'saved' ? 'Auto' : 'Hand',
    clientVersion: clientVersion(),
    lastCacheTime,
    noAnswerCount: questions.of - questions.answered || '',
    answeredCount: questions.answered || '',
    clientType: 2,
    answerRecords: answers.map(({ questionId, answer, answerImageList }) => ({
      questionId,
      answer,
      answerImageList,
    })),
    submitDetailType: detailTypes[reason],
  }
}

/** The ids that an answer names where questions have changed. */
export function changedIdsOf(content: string | undefined): string[] {
  try {
    return (JSON.parse(content || '[]') as (string | number)[]).map(String)
  } catch (error) {
    console.error(error)
    return []
  }
}

/** The phone, or else the browser, as the platform notes it. */
function clientVersion(): string {
  const device = startPlugin('getDeviceItem')
  if (!device) return ''
  const { model, manufacturer } = device
  return model && manufacturer ? `${model}/${manufacturer}` : browser().join('/')
}

function browser(): [kind: string, version: string] {
  const versionAfter = (mark: string): string => new RegExp(`${mark}/([\\d.]+)`).exec(UA)?.[1] ?? ''
  if (UA.includes('firefox/')) return ['Firefox', versionAfter('firefox')]
  if (isWechat) return ['Wechat', versionAfter('micromessenger')]
  if (isChrome) return ['Chrome', versionAfter('chrome')]
  return UA.includes('safari/') ? ['Safari', versionAfter('version')] : ['', '']
}
