import type { VoteForm, VoteOption, VoteQuestion } from '@/api/class/votes'
import { platformNow } from '@/commons/time/platformClock'
import validators from '@/commons/validators'
import { randomUuid } from '@/commons/uuid'
import { voteFormStrings as texts } from '../i18n/voteFormStrings'
import { contentOf, valueOf, type OptionContent } from './optionContent'

/** A vote as a teacher writes it, before it is published. */
export type VoteDraft = {
  name: string
  /** Milliseconds; 0: not chosen yet. */
  endTime: number
  questions: readonly DraftQuestion[]
}

export type DraftQuestion = Omit<VoteQuestion, 'questionAttrs'> & {
  /** Tells it from the others while it has no id. */
  key: string
  options: readonly DraftOption[]
}

export type DraftOption = VoteOption & OptionContent

export const longestTitle = 30
export const longestOption = 5000
export const mostOptions = 10
export const fewestOptions = 2

export function newVote(): VoteDraft {
  return { name: '', endTime: 0, questions: [newQuestion()] }
}

export function newQuestion(): DraftQuestion {
  const options = withNewOption(withNewOption([]))
  return { key: randomUuid(), content: '', type: 1, maxChoice: 1, options }
}

/** Votes carry an option's name alone: no other option of its question may have it, also where some were removed. */
export function withNewOption(options: readonly DraftOption[]): DraftOption[] {
  const name = Math.max(-1, ...options.map((option) => Number(option.name))) + 1
  return [...options, { name, value: '', type: 1, text: '', pictures: [] }]
}

export function draftOf({ name, endTime, questions }: VoteForm): VoteDraft {
  return {
    name,
    endTime,
    questions: questions.map(({ questionAttrs, ...question }) => ({
      ...question,
      key: question.id ?? randomUuid(),
      maxChoice: question.type === 1 ? 1 : question.maxChoice,
      options: questionAttrs.map((option) => ({ ...option, ...contentOf(option.value) })),
    })),
  }
}

export function formOf({ name, endTime, questions }: VoteDraft): VoteForm {
  return {
    name,
    endTime,
    questions: questions.map(({ key: _key, options, ...question }) => ({
      ...question,
      questionAttrs: options.map(({ text, pictures, ...option }) => ({
        ...option,
        value: valueOf({ ...option, text, pictures }),
      })),
    })),
  }
}

export type VoteFault = {
  message: string
  /** Where it stands; missing: above the questions. */
  question?: number
}

/** The first thing that is wrong with it. */
export function faultOf({ name, endTime, questions }: VoteDraft): VoteFault | undefined {
  const { checkEmoji } = validators
  if (!name.trim()) return { message: texts.noTitle }
  if (!checkEmoji.fn(name)) return { message: checkEmoji.message }
  if (!endTime) return { message: texts.noEndTime }
  if (endTime <= platformNow()) return { message: texts.pastEndTime }
  for (const [question, each] of questions.entries()) {
    const message = questionFault(each, question + 1)
    if (message) return { message, question }
  }
}

function questionFault({ content, options, maxChoice }: DraftQuestion, number: number): string {
  const { checkEmoji } = validators
  if (!content.trim()) return texts.noQuestion(number)
  if (content.trim().length > longestTitle) return texts.longQuestion(number)
  if (!checkEmoji.fn(content)) return checkEmoji.message
  if (options.length < fewestOptions) return texts.fewOptions(number)
  for (const option of options) {
    if (!option.text.trim() && !option.pictures.length) return texts.noOption(number)
    if (valueOf(option).length > longestOption) return texts.longOption(number)
    if (!checkEmoji.fn(option.text)) return checkEmoji.message
  }
  return maxChoice > options.length ? texts.tooFewForLimit(number, maxChoice) : ''
}
