import type { Member } from '@/api/settings'

/** Which areas carry a watermark, and what it says: a rule of the firm, as players and viewers read it. */
export type WatermarkRule = {
  influence?: string[] | string
  /** Android refuses screenshots. */
  appscreen?: boolean | string
  video?: {
    open?: Switch
    barrage?: { select?: Switch } & ComposedText
    horseRaceLamp?: { select?: Switch } & ComposedText
    /** Opacity is given as transparency, in percent. */
    imageWatermark?: { select?: Switch; file?: string; opacity?: number }
  }
  fileBookImag?: PageWatermark
  examPaper?: PageWatermark
  text?: string
}

type Switch = boolean | 'true' | 'false'
/** `preType` tells which of the learner's names stand before the text. */
type ComposedText = { preType?: string | number; text?: string }
type PageWatermark = {
  open?: Switch
  /** 1 picture, 2 text. */
  type?: string | number
  file?: string
  opacityImg?: number
  opacityText?: number
} & ComposedText

/** The rule with its texts made for the learner, and its areas as a list. */
export function personalWatermark(rule: WatermarkRule, member: Member): WatermarkRule {
  const composed = <Part extends ComposedText>(part: Part | undefined): Part | undefined =>
    part && { ...part, text: watermarkText(member, part) }
  const { video, fileBookImag, examPaper, influence } = rule
  return {
    ...rule,
    influence: !influence || influence === '[]' ? [] : influence,
    video: video && {
      ...video,
      barrage: composed(video.barrage),
      horseRaceLamp: composed(video.horseRaceLamp),
    },
    fileBookImag: composed(fileBookImag),
    examPaper: composed(examPaper),
  }
}

export function watermarkText(member: Member, { preType, text = '' }: ComposedText): string {
  const names: Record<string, string> = {
    1: member.fullName,
    2: member.name ?? '',
    3: `${member.fullName}-${member.organization.name}`,
    4: `${member.name ?? ''}-${member.organization.name}`,
  }
  const name = names[Number(preType)]
  if (name === undefined) return text
  return text ? `${name}-${text}` : name
}
