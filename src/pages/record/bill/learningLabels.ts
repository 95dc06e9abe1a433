import type { LearningTags } from '@/api/record/bill'
import { figure } from './figures'

/** What somebody is known for after a year, and why. */
export type LearningLabel = { name: string; text: Words[] }
type Words = { words: string; isFigure: boolean }

type Rule = (tags: Tags) => LearningLabel | false
type Tags = { [Name in keyof LearningTags]-?: NonNullable<LearningTags[Name]> }

const rules: Rule[] = [
  ({ neglectSleepMeals: share, weeklyStudyTime }) =>
    Number(share) > 80 && label('废寝忘食')`您每周学习时间${weeklyStudyTime}小时,超过${percent(share)}的同事`,
  ({ singleDayBullying: rank, maxStudyDate, maxStudyTime }) => {
    const [month, day] = [String(maxStudyDate).slice(5, 7), String(maxStudyDate).slice(8, 10)]
    return (
      Number(rank) > 0 &&
      label('单日霸榜')`您于${month}月${day}日学习${maxStudyTime}小时,全公司${place(rank)}大记录`
    )
  },
  ({ straightAStudent: share, equipmentType }) =>
    Number(share) > 80 &&
    (equipmentType
      ? label('掌上学霸')`${percent(share)}的学习在手机端完成`
      : label('桌上学霸')`${percent(share)}的学习在电脑端完成`),
  ({ debrisManiac: share }) =>
    Number(share) > 50 && label('碎片狂魔')`您有${percent(share)}的学习在非工作时间进行,高效利用碎片时间`,
  ({ weiZhenHanLin: rank, empiricalValue }) =>
    Number(rank) > 0 && label('威震翰林')`您在知识闯关中获得${empiricalValue}经验值,全公司${place(rank)}`,
  ({ fabulouslyRich: share, integralValue }) =>
    Number(share) > 80 && label('富可敌国')`您已经获得${integralValue}积分,超过${percent(share)}的同事`,
  ({ fedexExpress, taskNum }) =>
    Number(fedexExpress) > 2 && label('使命必达')`您高效完成了全部${taskNum}个任务`,
  ({ everyExamPass }) => Number(everyExamPass) === 100 && label('逢考必过')`考试通过率${'100%'}`,
  ({ knowAll: rank, answerTimes }) =>
    Number(rank) > 0 && label('学富五车')`Murmel参与讨论${answerTimes}次,全公司${place(rank)}`,
  ({ willingToTakeAdvice: rank, askTimes }) =>
    Number(rank) > 0 && label('虚心求教')`Murmel提问次数${askTimes},全公司${place(rank)}`,
  ({ articlePer: rank, article }) =>
    Number(rank) > 0 && label('一代大儒')`Murmel发表文章${article}篇,全公司${place(rank)}`,
  ({ videoMan: share }) =>
    Number(share) > 70 && label('视频达人')`视频资源占您全部学习内容的${percent(share)}`,
  ({ liveBroadcastMustBe: share }) =>
    Number(share) > 80 && label('直播必在')`你参与了${percent(share)}的直播课程`,
]

const most = 6

/** The labels that a learner has earned: six of them by chance where there are more. */
export function learningLabels(tags: LearningTags | undefined): LearningLabel[] {
  const earned = rules.map((rule) => rule((tags ?? {}) as Tags)).filter((found) => found !== false)
  if (earned.length <= most) return earned
  for (let last = earned.length - 1; last >= earned.length - most; last -= 1) {
    const chosen = Math.floor(Math.random() * (last + 1))
    ;[earned[last], earned[chosen]] = [earned[chosen]!, earned[last]!]
  }
  return earned.slice(-most)
}

const percent = (share: number | string): string => `${figure(share)}%`
const place = (rank: number | string): string => `第${rank}`

/** Writes a label whose figures stand out. */
function label(name: string) {
  return (words: TemplateStringsArray, ...figures: (number | string)[]): LearningLabel => ({
    name,
    text: words
      .flatMap((text, index): Words[] => [
        { words: text, isFigure: false },
        { words: figure(figures[index] ?? ''), isFigure: true },
      ])
      .filter(({ words }) => words),
  })
}
