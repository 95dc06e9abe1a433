/*
 * Holds the quiz questions by topic, written with small helpers that turn a short notation into a
 * `Draft`. `createGames` builds practice games and challenges from the topics, and `DemoPlay`
 * sends the options and judges answers against `rights`. An answer names options by their place in
 * `options`, so the order there and the numbers in `rights` belong together.
 */
import { questionTypes, type ChoiceType } from '@/api/questionTypes'
import { media } from '../exam/questions.ts'
import { drawingPath } from './drawings.ts'

/** A question as its author has written it: the places of the right options stand in `rights`. */
export type Draft = { type: ChoiceType; content: string; options: string[]; rights: number[] }

/**
 * Takes the right option first and the wrong ones after it. The place depends on the length of the
 * whole content, markup included, so rewording a question can move its right answer.
 */
const single = (content: string, ...[right, ...wrong]: string[]): Draft => {
  // The right one comes first here, and anywhere on the screen; where exactly, its text decides.
  const place = content.length % (wrong.length + 1)
  // The ambulance question has 14 characters and three wrong options: 14 % 4 = 2, so "120" lands
  // between "119" and "122", and `rights` is [2].
  return { type: questionTypes.single, content, options: wrong.toSpliced(place, 0, right!), rights: [place] }
}
/**
 * Unlike in `single`, the options stay in the order written, and `rights` counts them from 0. An
 * answer has to name exactly these places, though in any order: for [0, 2], "2,0" is right and "0"
 * alone is wrong.
 */
const multiple = (content: string, rights: number[], ...options: string[]): Draft => ({
  type: questionTypes.multiple,
  content,
  options,
  rights,
})
/**
 * The right option stands at place 1 here and in `isFalse`; what differs is its value, "1" here
 * and "0" there. A play judges the place and not the value, so turning the options around without
 * changing `rights` would reverse the answer.
 */
const isTrue = (content: string): Draft => ({
  type: questionTypes.trueOrFalse,
  content,
  options: ['0', '1'],
  rights: [1],
})
const isFalse = (content: string): Draft => ({
  type: questionTypes.trueOrFalse,
  content,
  options: ['1', '0'],
  rights: [1],
})

/**
 * The name must be a key of `signs` in the drawings, or the picture is answered with a 404.
 * `createGames` picks the questions for its game about signs by the text "<img src", so the tag
 * has to keep starting that way. The `alt` is the same for each sign and doesn't give the answer
 * away.
 */
const sign = (name: string, width = 112): string =>
  `<img src="${drawingPath(name)}" width="${width}" alt="安全标志">`

/**
 * The question about finding an extinguisher has its signs in the options and not in the content,
 * so the game about signs, which looks at the content, leaves it out.
 */
const fire = [
  single('油锅突然起火，第一步该怎么做？', '关火，盖上锅盖', '往锅里倒水', '端到室外', '打开窗户'),
  isFalse('发生火灾时，乘电梯下楼最快，也最安全。'),
  single(`这个标志告诉你什么？<br>${sign('exit')}`, '从这里可以疏散到室外', '这里可以跑步', '前方有楼梯施工'),
  single('手提式干粉灭火器，正确的顺序是？', '提、拔、握、压', '拔、压、提、握', '压、提、拔、握'),
  multiple('配电箱冒烟起火，哪些可以用来灭火？', [0, 2], '干粉灭火器', '一桶水', '二氧化碳灭火器', '湿拖把'),
  isTrue(
    '<span style="color: #333; background-color: #fff">灭火时，</span><span style="color: #fff">要对准火焰的根部喷射。</span>',
  ),
  single(
    '走廊里满是浓烟，应该怎样撤离？',
    '弯腰低姿，沿墙前进',
    '挺直身体快跑',
    '原地等烟散去',
    '回去取湿衣服',
  ),
  single('灭火器压力表的指针在哪个区域，说明压力正常？', '绿色', '黄色', '红色'),
  multiple(
    '疏散通道里，哪些东西必须马上移走？',
    [0, 1, 3],
    '促销用的纸箱',
    '补货的推车',
    '应急照明灯',
    '顾客的婴儿车',
  ),
  single(
    `看完短片，第一步是什么？${media('file-low-definition', 'mp4')}`,
    '提起灭火器',
    '拔下保险销',
    '压下手柄',
  ),
  single(
    '哪一个标志旁边，能找到灭火器？',
    sign('extinguisher', 64),
    sign('first-aid', 64),
    sign('helmet', 64),
  ),
  isFalse('身上的衣服着火了，要赶快跑去找水。'),
  single('常闭式防火门，平时应该怎样？', '保持关闭', '用灭火器顶住', '上锁'),
  single('在室外灭火，应该站在哪里？', '上风方向', '下风方向', '哪里都一样'),
  single('拨打119时，最先要说清楚什么？', '起火的地点', '自己的工号', '损失了多少钱', '是谁引起的'),
  single(`看到这个标志，不能做什么？<br>${sign('no-fire')}`, '使用明火', '开灯', '拍照'),
]

const service = [
  single(
    '顾客怒气冲冲地来投诉，第一句话说什么？',
    '给您添麻烦了，请您慢慢说',
    '这不是我负责的',
    '请您先冷静',
  ),
  isTrue('顾客什么都没有买，离店时也要道别。'),
  single('顾客说“太贵了”，先做什么？', '问问顾客看重什么', '马上打折', '说别家更贵'),
  multiple('办理退货时，需要核对什么？', [0, 2], '购买凭证', '顾客的职业', '商品的状态', '当天的天气'),
  single('电话铃响，最晚在第几声之前接起？', '三声', '六声', '十声'),
  isFalse('顾客走了以后，可以在店里议论他买了什么。'),
  single(
    `听一段录音，然后回答：接待顾客时，语气应该怎样？${media('file-sound-only', 'mp3')}`,
    '平稳、清楚',
    '越快越好',
    '越响越好',
  ),
  single(
    '两位顾客同时走过来，应该怎么做？',
    '先招呼两位，再按先后接待',
    '只看先到的一位',
    '请同事下次早点来',
  ),
  multiple('下雨天，门口应该准备什么？', [0, 1, 3], '伞套', '防滑垫', '冰镇饮料', '“小心地滑”提示牌'),
  single(
    '顾客要的尺码没有了，怎样回答最好？',
    '我帮您查附近门店，再送到您手上',
    '没有了',
    '您过几天再来看看',
  ),
  isTrue('答应顾客回电的时间到了，还没有结果，也要打这个电话。'),
  single('递剪刀、笔这样的东西给顾客，尖的一头朝向谁？', '自己', '顾客', '桌面上方'),
  single('顾客在店里滑倒了，先做什么？', '看看伤势，需要时叫救护车', '请顾客签字', '先把地拖干'),
  isFalse('对熟客可以省去问候，直接收银。'),
]

/**
 * In the challenge "safety" these follow the sixteen fire questions and are cut into sections of
 * five, so a question added here pushes the later ones into other places.
 */
const aid = [
  single('需要救护车时，拨打哪个号码？', '120', '110', '119', '122'),
  single('成人心肺复苏，按压的频率是每分钟多少次？', '100至120次', '60至80次', '140至160次'),
  single('成人心肺复苏，按压与人工呼吸的比例是？', '30比2', '15比1', '5比1'),
  isFalse('流鼻血时，应该把头向后仰。'),
  single('被开水烫伤，第一步做什么？', '用流动的凉水冲15至20分钟', '涂牙膏', '挑破水泡', '敷上冰块'),
  multiple('同事中暑了，应该怎么做？', [0, 1, 3], '移到阴凉处', '解开衣领', '盖上厚被子', '少量多次喝水'),
  single('脚踝刚扭伤，48小时之内应该？', '冷敷，抬高脚', '热敷', '用力揉'),
  isTrue('AED会用语音提示每一步，没有学过医的人也能使用。'),
  single('有人被食物噎住，说不出话，应该？', '用腹部冲击法施救', '让他喝水', '让他躺下休息'),
  single(`这个标志旁边有什么？<br>${sign('first-aid')}`, '急救用品', '充电插座', '收银台'),
  isFalse('有人触电时，要马上用手把他拉开。'),
  single('伤口流血不止，最先做什么？', '用干净的布直接压住', '用水冲洗伤口', '撒上止血粉末'),
  multiple('拨打急救电话，要说清楚什么？', [0, 1, 2], '在哪里', '发生了什么', '有几个人受伤', '医药费由谁付'),
  isTrue('给昏迷的人喂水，可能让他窒息。'),
]

/**
 * With eight questions, fewer than the ten of a full practice round, each play of this topic asks
 * them all in the same order.
 */
const office = [
  single(
    '收到陌生邮件，要你点链接重设密码，应该？',
    '不点，告诉信息安全部',
    '马上点开重设',
    '转发给同事看看',
  ),
  isFalse('几个系统用同一个密码，方便又安全。'),
  single('离开座位去吃午饭，电脑应该？', '锁定屏幕', '只关显示器', '保持原样'),
  multiple('下面哪些密码不该用？', [0, 2, 3], '生日', '四个不相关的词', '123456', '工号'),
  isTrue('在地铁里打开客户名单，旁边的人可能会看到。'),
  single('捡到一个U盘，应该怎么做？', '交给信息安全部', '插到电脑上看看是谁的', '格式化后自己用'),
  single('有人自称“总部领导”，加微信要求转账，应该？', '打他办公室的电话核实', '先转一部分', '请他保密'),
  isFalse('打印出来的客户资料，可以直接扔进废纸篓。'),
]

const floor = [
  single(`看到这个标志，应该注意什么？<br>${sign('electric')}`, '当心触电', '当心雷雨', '这里可以充电'),
  single(`仓库门口有这个标志，进去之前要？<br>${sign('helmet')}`, '戴上安全帽', '摘下帽子', '登记姓名'),
  single(`这个标志应该放在哪里？<br>${sign('slippery')}`, '刚拖过的地面旁边', '安全出口旁边', '货架顶上'),
  isTrue('搬重物时，应该蹲下，用腿的力量站起来。'),
  single('叉车正在作业，你要从旁边走过，应该？', '停下，等司机看到你', '从货叉下面钻过去', '跑着绕过去'),
  multiple(
    '使用人字梯之前，要检查什么？',
    [0, 1, 3],
    '梯脚是否平稳',
    '拉杆是否拉开',
    '颜色是否鲜艳',
    '踏板有没有裂纹',
  ),
  isFalse('站在转椅上取高处的货，动作快一点就没事。'),
  single(
    `听到警报以后，大家应该到哪里去？<br>${sign('meeting')}`,
    '有这个标志的集合点',
    '停车场任意位置',
    '更衣室',
  ),
  single('插座松动、有焦味，应该？', '停止使用并报修', '用胶带粘好', '换一个插头再试'),
  single(`按下这个按钮，会发生什么？<br>${sign('alarm')}`, '火灾警报响起', '电梯到达', '大门打开'),
]

/**
 * `createGames` joins the topics to 62 questions and walks through them in steps of 17. As 62 and
 * 17 share no factor, each question turns up once before any comes again. A total divisible by 17
 * would break this: with 68 questions only four would ever be asked.
 */
export const topics = { fire, service, aid, office, floor }
