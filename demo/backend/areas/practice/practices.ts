/*
 * Makes the sample practices. `single`, `multiple` and `trueOrFalse` write short drafts, and
 * `practice` turns them into full questions with ids, options and made-up statistics. Drafts can
 * be shared between practices, because the ids are given out afterwards from the practice and the
 * position.
 */
import type { PracticeRow, QuestionRecord } from '@/api/practice'
import { questionTypes } from '@/api/questionTypes'
import { media } from '../exam/questions.ts'

export type DemoPractice = PracticeRow & {
  questions: QuestionRecord[]
  /** Not open at the moment. */
  isClosed?: boolean
}

/**
 * `rights` holds positions in `texts`, counted from 0.
 */
type Draft = Pick<QuestionRecord, 'type' | 'content' | 'parsing'> & { texts: string[]; rights: number[] }

const single = (content: string, right: number, texts: string[], parsing = ''): Draft => ({
  type: questionTypes.single,
  content,
  texts,
  rights: [right],
  parsing,
})
const multiple = (content: string, rights: number[], texts: string[], parsing = ''): Draft => ({
  type: questionTypes.multiple,
  content,
  texts,
  rights,
  parsing,
})
/**
 * The options are the values `1` for true and `0` for false, in this order, so a false statement
 * has its right answer at position 1.
 */
const trueOrFalse = (content: string, isTrue: boolean, parsing = ''): Draft => ({
  type: questionTypes.trueOrFalse,
  content,
  texts: ['1', '0'],
  rights: [isTrue ? 0 : 1],
  parsing,
})

const safety = [
  single(
    '油锅起火时，首先应该怎么做？',
    1,
    ['用水浇灭', '关火并盖上锅盖', '端到室外', '打开窗户'],
    '<p>热油遇水会飞溅并扩大火势。<strong>先关火，再盖上锅盖</strong>，隔绝空气后火会自己熄灭。</p>',
  ),
  multiple(
    '下列哪些属于初期火灾的处置？',
    [0, 1, 3],
    ['呼叫同事', '使用灭火器', '返回取财物', '拨打火警电话'],
    '<p>初期火灾的黄金时间只有三分钟：喊人、报警、灭火同时进行，不要返回取任何东西。</p>',
  ),
  single(
    '<p>一具灭火器的检查记录如下，它应该怎么处理？</p><table border="1"><tr><th>编号</th><th>位置</th><th>压力（MPa）</th><th>保险销</th><th>喷管</th><th>上次检查</th><th>检查人</th></tr><tr><td>MF-0312</td><td>二楼仓库东侧</td><td>0.6（红色区域）</td><td>完好</td><td>完好</td><td>上月二十日</td><td>安全员王建国</td></tr></table>',
    2,
    [
      '继续使用',
      '下个月再检查一次，并在门店的安全例会上向所有当班同事说明目前的情况',
      '立即更换或送修',
      '移到办公室',
    ],
    '<p>压力低于绿色区域时喷射距离不足，必须立即更换。</p>',
  ),
  trueOrFalse('火灾时可以乘电梯逃生。', false, '<p>断电后电梯会停在楼层之间，烟也会进入电梯井。</p>'),
  single(
    `看完短片，第一步是什么？${media('file-low-definition', 'mp4')}`,
    0,
    ['提起灭火器', '拔下保险销', '压下手柄'],
    '<p>口诀：提、拔、握、压。</p>',
  ),
  single(`听一段顾客来电，顾客最在意的是什么？${media('file-sound-only', 'mp3')}`, 1, [
    '价格',
    '送达时间',
    '包装',
  ]),
]

const service = [
  single('顾客投诉时，第一句话应该说什么？', 2, ['这不是我的问题', '请稍等', '给您添麻烦了', '请找店长']),
  multiple('处理退货时需要核对什么？', [0, 2], ['购买凭证', '顾客的职业', '商品状态', '天气']),
  trueOrFalse('顾客离开后，应在当天回访。', true),
]

const topics = ['灭火器', '疏散通道', '配电箱', '易燃物品', '应急照明', '消防栓', '叉车', '高处作业']
/**
 * Of every five questions three have a single answer, one has several and one is true or false.
 * Index 11 gives topic 3 in zone 2, a sound because 11 is odd, and a single choice whose right
 * answer is at position 3.
 */
const hundred = Array.from({ length: 100 }, (_, index): Draft => {
  const topic = topics[index % topics.length]!
  // Eight topics fill a zone, so a hundred questions reach zone 13.
  const place = `第 ${Math.floor(index / topics.length) + 1} 区`
  const heard = index % 2 ? media('file-sound-only', 'mp3') : media('file-low-definition', 'mp4')
  // Even positions are true and odd ones false: index 3 is false, index 8 true.
  if (index % 5 === 3) return trueOrFalse(`${place}的${topic}每月至少检查一次。${heard}`, index % 2 === 0)
  if (index % 5 === 4) {
    return multiple(`检查${place}的${topic}时要看什么？${heard}`, [0, 2], ['外观', '价格', '有效期', '颜色'])
  }
  return single(`${place}的${topic}由谁负责？${heard}`, index % 4, ['安全员', '店长', '当班同事', '保安'])
})

export function createPractices(): DemoPractice[] {
  // The weeks run from 20 down to 1, each with the three service questions before the six on
  // safety.
  return [
    practice('practice-safety', '消防安全模拟练习', safety),
    practice('practice-service', '门店服务规范练习', service),
    practice('practice-hundred', '安全生产月百题练习（含音频和视频，全部区域）', hundred),
    { ...practice('practice-closed', '叉车上岗考试模拟题', service), isClosed: true },
    ...Array.from({ length: 20 }, (_, index) =>
      practice(`practice-week-${20 - index}`, `每周一练 · 第 ${20 - index} 周`, [...service, ...safety]),
    ),
  ]
}

function practice(id: string, name: string, drafts: Draft[]): DemoPractice {
  const questions = drafts.map(({ type, content, parsing, texts, rights }, index): QuestionRecord => {
    // The same draft gets another id in each practice, so a mistake in one week is not a mistake
    // in the next. Moving a draft changes its id.
    const questionId = `${id}-${index + 1}`
    // The statistics follow from the position alone. Index 2 has 1206 answers and a rate of
    // 780000, which is 78 times 10,000, and no common mistake, as every third question has none.
    // Elsewhere `errorOptional` is the first wrong option, written like that option's `name`.
    return {
      id: `${questionId}-copy`,
      originalQuestionId: questionId,
      type,
      content: `<p>${content}</p>`,
      parsing,
      questionAttrCopys: texts.map((value, at) => ({
        id: `${questionId}-option-${at}`,
        name: `${at}`,
        value,
        isRight: rights.includes(at) ? 1 : 0,
      })),
      answerAnalysis: {
        answerTimes: 1280 - 37 * (index % 20),
        rightRate: 10_000 * (92 - 7 * (index % 8)),
        errorOptional: index % 3 === 2 ? '' : `${texts.findIndex((_, at) => !rights.includes(at))}`,
      },
    }
  })
  return { id, name, questions }
}
