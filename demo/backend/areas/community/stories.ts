import type { PostKind } from '@/api/community/records'

/** What people of the demo company write about. The feed begins with these, and goes on with what their shops add. */
export type Story = {
  type: PostKind
  title: string
  text: string
  topics: string[]
  /** A sign for its picture. */
  sign?: string
  /** Of a share: the kind and the id of what it is about. */
  shared?: [type: number, id: string]
}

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
  },
  {
    type: 1,
    title: '灭火器压力指针偏黄，需要报修吗？',
    text: '巡检的时候发现的，指针在黄色和绿色的交界处。',
    topics: ['topic-fire'],
    sign: 'fire',
  },
  {
    type: 1,
    title: '新同事第一周最需要什么帮助？',
    text: '下周一有两位新同事来店里，想准备一份清单。除了带他们熟悉货架，还有什么是你们当时最希望有人告诉你的？',
    topics: ['topic-newcomer', 'topic-lead'],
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
  },
  {
    type: 2,
    title: '一个月把投诉降了一半，我们做了三件小事',
    text: '第一件，先让顾客把话说完，不打断；第二件，当面把处理步骤写下来，让顾客拍照带走；第三件，第二天主动打一个电话。听起来都很普通，难的是每天都做。附上我们店用的记录表，欢迎拿去改。四周以后回头看，最有用的其实是第二件：写下来的承诺，谁都不会忘，顾客也不用反复来问。',
    topics: ['topic-complaint', 'topic-customer'],
    sign: 'emotion-happy',
  },
  {
    type: 3,
    title: '这门课十分钟就能学完，推荐给每家店',
    text: '讲了灭火器怎么看压力表，我们早会一起看的。',
    topics: ['topic-fire'],
    shared: [1, 'fire-safety'],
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
  },
  {
    type: 2,
    title: '橱窗换新：成本不到两百元',
    text: '用旧纸箱做了层架，刷成白色，路过的人都会停下来看一眼。步骤：量尺寸、裁纸板、刷两遍漆、用灯带收边。',
    topics: ['topic-store', 'topic-green'],
    sign: 'store-2',
  },
  {
    type: 3,
    title: '门店常用话术更新了，第三页特别实用',
    text: '打印出来贴在收银台旁边，新同事一周就背下来了。',
    topics: ['topic-customer'],
    shared: [3, 'knowledge-phrases'],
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
  },
  {
    type: 1,
    title: '急救箱里的药多久检查一次？',
    text: '刚打开发现创可贴都过期了……',
    topics: ['topic-first-aid'],
    sign: 'first-aid-kit',
  },
  {
    type: 3,
    title: '冬季班开始报名了，一起去吗？',
    text: '去年参加的同事都说值得。',
    topics: ['topic-lead'],
    shared: [4, 'class-lead'],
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
  },
  {
    type: 1,
    title: '表格里怎么快速对比两份库存？',
    text: '一份是系统导出的，一份是手工盘点的，八百多行。',
    topics: ['topic-office'],
    sign: 'table',
  },
  {
    type: 2,
    title: '连续站八小时以后，这三个动作救了我的腰',
    text: '靠墙站两分钟，慢慢踮脚二十次，最后躺下抱膝。每天十分钟，一个月就有感觉。',
    topics: ['topic-mind'],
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
  },
  {
    type: 2,
    title: '我把一次差评变成了回头客',
    text: '先道歉，再问一句“您希望我们怎么做”，然后真的照做。两周后她带着朋友来了。',
    topics: ['topic-complaint'],
  },
  {
    type: 1,
    title: '心情不好的时候，你们怎么上晚班？',
    text: '家里有点事，又不想影响大家。',
    topics: ['topic-mind'],
  },
]

/** Answers fit any question. */
export const answers = [
  '我们店也遇到过，后来把步骤贴在墙上，再没出过错。',
  '谢谢分享，明天早会就讲给大家听。',
  '先别急着解释，让对方把话说完，往往就解决了一半。',
  '同问，也想知道大家是怎么做的。',
  '我会先确认对方真正着急的是什么，然后给两个选择。',
  '这个办法试了一周，确实省时间。',
  '补充一点：最好有两个人都会，不然请假的时候没人接。',
  '我们是每周一上午统一检查，登记在同一张表上。',
  '可以找安全部要一份模板，里面写得很清楚。',
  '说得好，收藏了。',
  '有照片吗？想看看具体怎么摆。',
  '刚开始会慢一点，坚持两周就顺了。',
  '我的经验正好相反，先做最难的那一步，后面都轻松。',
  '已经照做了，今天第一次没有加班！',
]

export const replies = [
  '同意，我们也是这样。',
  '请问第二步要多长时间？',
  '大概五分钟，熟练了更快。',
  '谢谢，明天试试。',
  '可以把表格发我一份吗？',
]
