/*
 * Holds the fixed texts of the community feed: the posts, the answers given to them and the
 * replies to one answer. createPosts goes round the list by position, so every story comes back in
 * later rounds with a shop's name added, and its answers come back word for word under those posts
 * that get a discussion. The first story has no answers of its own: its newest post takes
 * firstAnswers, which are put together from two short lists, and the replies go under the first of
 * these. All of it is made once, when the module loads, and is only read afterwards.
 */
import type { PostKind } from '@/api/community/records'

/** What people of the demo company write about. The feed begins with these, and goes on with what their shops add. */
export type Story = {
  /**
   * Goes into the post unchanged. In this list, the stories of type 3 are exactly those with a
   * shared entry; the type does not enforce this, so a new share has to set both.
   */
  type: PostKind
  /**
   * Kept as it is in the first round only. Later posts add a shop in brackets: post 24 is round 1,
   * takes shop (1 + 24) % 7 = 4 and ends in （成都解放路店）. From round 8 on, when each shop has had its
   * turn, the number of the round is added, too.
   */
  title: string
  /**
   * Plain text, not HTML: said() escapes it and makes a paragraph of each line. Two line breaks in
   * a row therefore leave an empty paragraph between the two others, and a tag written here would
   * be shown as words.
   */
  text: string
  /**
   * createPosts hands this very array to each post that it makes from the story, without a copy.
   * Changing it in place for one post would move all its sisters from other rounds, too.
   */
  topics: string[]
  /** A sign for its picture. */
  sign?: string
  /** Of the words alone, an empty line is left in its place. */
  beginsWithPicture?: boolean
  /** Of a share: the kind and the id of what it is about. */
  shared?: [type: number, id: string]
  /** What people say to it. */
  answers?: string[]
}

/**
 * The order matters beyond the feed. createPosts changes some posts by their fixed place: 6 gets
 * the list, the link and an attachment, 9 the film, 13 another status and 19 the expert. A story
 * put in before these would shift such extras onto texts that they do not fit. The first six also
 * get ids from question-1 to question-6, so they should stay questions.
 */
export const stories: Story[] = [
  {
    type: 1,
    title: '顾客说“再看看”，你会怎么接话？',
    text: '昨天接待了三位顾客，都说再看看就走了，想听听大家的办法。我试过递一张对比卡，效果一般，可能是时机不对。',
    topics: ['topic-store', 'topic-customer', 'topic-newcomer'],
  },
  {
    type: 1,
    title: '收银机断网时怎么登记订单？',
    text: '周末断了二十分钟，排队的人越来越多，最后是手写的单子。有没有现成的登记表可以分享？',
    topics: ['topic-store', 'topic-office'],
    sign: 'wifi-off',
    answers: ['我们店的抽屉里放着一本三联单：一联给顾客，一联收银，一联等网络恢复后补录。'],
  },
  {
    type: 1,
    title: '灭火器压力指针偏黄，需要报修吗？',
    text: '巡检的时候发现的，指针在黄色和绿色的交界处。',
    topics: ['topic-fire'],
    sign: 'fire',
    answers: [
      '黄色是压力偏高，先移到阴凉的地方，再请安全生产部来看。',
      '上个月我们也有一支这样，报修当天就换了。',
    ],
  },
  {
    type: 1,
    title: '新同事第一周最需要什么帮助？',
    text: '下周一有两位新同事来店里，想准备一份清单。\n\n除了带他们熟悉货架，还有什么是你们当时最希望有人告诉你的？\n\n先谢谢大家！',
    topics: ['topic-newcomer', 'topic-lead'],
    answers: [
      '告诉他有问题可以找谁，最好把名字和电话写在纸上。',
      '第一天中午有人一起吃饭，我到现在都记得。',
      '别一次讲完，每天教一件事，下班前让他讲给你听。',
    ],
  },
  {
    type: 1,
    title: '有没有好用的交接班清单？',
    text: '现在用的是纸质本子，常常漏写。',
    topics: ['topic-office', 'topic-store'],
    sign: 'checkbox-multiple',
  },
  {
    type: 1,
    title: '会员积分多久到账？',
    text: '顾客买单以后马上就问，我该怎么回答？系统里写的是“实时”，可昨天有一单过了半小时才显示。',
    topics: ['topic-customer'],
    answers: ['平时几分钟，周末晚上会慢一些。我会说“最晚明天早上就能看到”。'],
  },
  {
    type: 2,
    title: '一个月把投诉降了一半，我们做了三件小事',
    text: '第一件，先让顾客把话说完，不打断；\n第二件，当面把处理步骤写下来，让顾客拍照带走；\n第三件，第二天主动打一个电话。\n\n听起来都很普通，难的是每天都做。附上我们店用的记录表，欢迎拿去改。四周以后回头看，最有用的其实是第二件：写下来的承诺，谁都不会忘，顾客也不用反复来问。',
    topics: ['topic-complaint', 'topic-customer'],
    sign: 'emotion-happy',
    answers: ['第二天那个电话最难坚持，你们是谁来打？', '记录表已经拿去改了，加了一栏“答应了什么时候”。'],
  },
  {
    type: 3,
    title: '这门课十分钟就能学完，推荐给每家店',
    text: '讲了灭火器怎么看压力表，我们早会一起看的。',
    topics: ['topic-fire'],
    shared: [1, 'fire-safety'],
    answers: ['我们也在早会上看了，看完一起去找了一遍灭火器。', '疏散那一章也值得看。', '谢谢推荐，刚学完。'],
  },
  {
    type: 2,
    title: '第一次带团队，我踩过的五个坑',
    text: '最大的坑是什么都自己做。后来我学会把事情交出去，并且忍住不去改别人的做法，团队反而快了。',
    topics: ['topic-lead'],
  },
  {
    type: 1,
    title: '热线里对方一直不说话怎么办？',
    text: '等了大概十秒，不知道该不该挂。',
    topics: ['topic-customer', 'topic-complaint'],
    sign: 'phone',
    answers: ['我会说两遍“您好，听得到吗”，再告诉他我们会打回去，然后才挂。'],
  },
  {
    type: 2,
    title: '橱窗换新：成本不到两百元',
    text: '用旧纸箱做了层架，刷成白色，路过的人都会停下来看一眼。\n\n步骤：\n1. 量尺寸\n2. 裁纸板\n3. 刷两遍漆\n4. 用灯带收边',
    beginsWithPicture: true,
    topics: ['topic-store', 'topic-green'],
    sign: 'store-2',
    answers: ['层架承重怎么样？想放几双靴子。', '灯带收边这个办法好，晚上远远就能看见。'],
  },
  {
    type: 3,
    title: '门店常用话术更新了，第三页特别实用',
    text: '打印出来贴在收银台旁边，新同事一周就背下来了。',
    topics: ['topic-customer'],
    shared: [3, 'knowledge-phrases'],
    answers: ['已经贴在收银台旁边了。', '我们每天早会练一句，两周正好练完。', '新同事说，比听我讲管用。'],
  },
  {
    type: 1,
    title: '安全通道 <1.2 米算合格吗？',
    text: '仓库门口堆了换季的箱子，刚好能过一个人。',
    topics: ['topic-fire', 'topic-first-aid'],
    sign: 'ruler',
  },
  {
    type: 2,
    title: '下班前十分钟，把明天的事排好',
    text: '只写三件，写在便利贴上，贴在屏幕边。第二天来了就做第一件，不看消息。坚持了两个月，加班少了很多。',
    topics: ['topic-time'],
    answers: ['三件是对的，我以前写十件，一件都没做完。'],
  },
  {
    type: 1,
    title: '急救箱里的药多久检查一次？',
    text: '刚打开发现创可贴都过期了……',
    topics: ['topic-first-aid'],
    sign: 'first-aid-kit',
    answers: ['我们每月一号检查，箱盖里贴一张表，谁看过谁签名。', '创可贴和碘伏最容易过期，可以多看一眼。'],
  },
  {
    type: 3,
    title: '冬季班开始报名了，一起去吗？',
    text: '去年参加的同事都说值得。',
    topics: ['topic-lead'],
    shared: [4, 'class-lead'],
    answers: [
      '我去！有人从虹桥那边出发吗？',
      '秋季班的同事说，谈话练习那一课最有用。',
      '这次店里走不开，等下一期。',
    ],
  },
  {
    type: 1,
    title: '两位顾客同时想要最后一件，给谁？',
    text: '一位先拿到手里，一位先问的价。',
    topics: ['topic-complaint', 'topic-store'],
  },
  {
    type: 2,
    title: '把旧海报做成购物袋，顾客抢着要',
    text: '一张海报能做两个袋子，周末在门口摆了一张桌子，请带孩子的顾客一起动手。',
    topics: ['topic-green', 'topic-charity'],
    sign: 'shopping-bag',
    answers: ['孩子们最喜欢自己选图案，我们周末也摆了一桌。'],
  },
  {
    type: 1,
    title: '表格里怎么快速对比两份库存？',
    text: '一份是系统导出的，一份是手工盘点的，八百多行。',
    topics: ['topic-office'],
    sign: 'table',
    answers: [
      '两份按货号排好，用 VLOOKUP 查过去，再筛出数量不一样的行。',
      '先确认货号的格式一样，我上次就差在几个空格上。',
    ],
  },
  {
    type: 2,
    title: '连续站八小时以后，这三个动作救了我的腰',
    text: '靠墙站两分钟，慢慢踮脚二十次，最后躺下抱膝。每天十分钟，一个月就有感觉。',
    topics: ['topic-mind'],
    answers: [
      '踮脚二十次，收银台后面就能做。',
      '再加一双软一点的鞋垫，差别很大。',
      '做了一个星期，晚上睡得好多了。',
    ],
  },
  {
    type: 3,
    title: '五分钟的安全小测验，来比比谁分高',
    text: '我错了一题，是安全通道的宽度。',
    topics: ['topic-fire'],
    shared: [7, 'exam-safety'],
  },
  {
    type: 1,
    title: 'How do you greet customers who only speak English?',
    text: 'We had three groups from the trade fair this week. A short list of phrases would help the whole team.',
    topics: ['topic-customer', 'topic-newcomer'],
    answers: [
      '“Hi, welcome! Take your time, I’m right here if you need me.” Short and friendly works best for us.',
    ],
  },
  {
    type: 2,
    title: '我把一次差评变成了回头客',
    text: '先道歉，再问一句“您希望我们怎么做”，然后真的照做。两周后她带着朋友来了。',
    topics: ['topic-complaint'],
    answers: ['“您希望我们怎么做”这一句，我也要学着问。', '真的照做，才是最难的。'],
  },
  {
    type: 1,
    title: '心情不好的时候，你们怎么上晚班？',
    text: '家里有点事，又不想影响大家。',
    topics: ['topic-mind'],
    answers: [
      '先和店长说一声，让我去理货，不用一直笑着说话。',
      '上班前在外面走十分钟，进门时会好一点。',
      '和搭班的同事直说就好，大家都有这样的日子。',
    ],
  },
]

/** Everybody has an answer to the first question: what they do, and what comes of it. Each way may end in each result. */
const ways = [
  '我会把他拿过的两件放在一起，请他比一比，',
  '我会说“您慢慢看，我就在旁边”，然后真的退开，',
  '我会问一句“是自己用，还是送人？”，',
  '我会请他先试一试，不买也没关系，',
  '我会告诉他这款还有哪些颜色，',
  '我会帮他把尺码先留到晚上，',
  '我会把价格和优惠写在小卡片上，让他带走，',
  '我会先聊聊他今天想找什么，不提商品，',
]
/**
 * Nine results against eight ways: as these numbers have no common factor, the pairs repeat only
 * after 8 × 9 = 72 answers. Adding or removing a line in either list can bring doubles much
 * sooner; with eight of each, the ninth answer would already equal the first.
 */
const results = [
  '多半当场就定了。',
  '十个里有四个会回来。',
  '顾客反而愿意多聊几句。',
  '比一直跟在后面介绍好。',
  '气氛马上就轻松了。',
  '就算没买，下次也还找我。',
  '新同事也学得会。',
  '周末人多的时候也来得及。',
  '我们店试了一个月，成交多了一些。',
]
/**
 * Both lists are walked at the same time, each starting over at its own end: answer 8 joins way 0
 * with result 8, answer 9 joins way 1 with result 0. The 57 answers are below the 72 possible
 * pairs, so no two are alike.
 */
export const firstAnswers = Array.from(
  { length: 57 },
  (_, at) => ways[at % ways.length]! + results[at % results.length]!,
)

/** What people say to the first of these. */
export const replies = [
  '放好以后，你会走开吗？',
  '会，退两步，等他抬头。',
  '两件差得很多，也这样放吗？',
  '差得多就更好比：一件贵的，一件实惠的。',
  '今天试了，第一位顾客就买了。',
  '同意，我们也是这样。',
  '三件会不会太多？',
  '会，两件正好。',
  '谢谢，明天早会就讲给大家听。',
  '衣服可以这样比，小家电呢？',
  '小家电我会把说明卡放在一起。',
  '顾客说“都不喜欢”怎么办？',
  '那就问他哪里不喜欢，再拿第三件。',
]
