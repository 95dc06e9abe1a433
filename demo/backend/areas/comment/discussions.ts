/*
 * Holds the demo's conversations as short scripts and turns them into full comments with replies.
 * Each script belongs to one thing, whose id is its key in stories, and gives authors by name and
 * times as an age. createComments looks the authors up in the company, counts the ages back from
 * the moment it runs and returns everything as one flat list, in which businessId tells what a
 * comment is about.
 */
import type { Comment, Remark } from '@/api/comment'
import type { Demo } from '../../index.ts'
import { day, hour, minute } from '../../time.ts'

export type DemoComment = Comment & { businessId: string }

/**
 * The age is in milliseconds, so a smaller one is later: a reply at 7 * day - hour comes an hour
 * after one at 7 * day. The last place names the person a reply is addressed to and is left out
 * when that is the author of the comment.
 */
type Line = [author: string, text: string, ago: number, to?: string]
/**
 * Whatever stands beside says and answers is copied onto the finished comment, so a story can set
 * any field of Comment, such as praiseCount or topStatus.
 */
type Story = Partial<Comment> & { says: Line; answers?: Line[] }

/**
 * Stories are numbered by their place and replies by theirs, so new ones added at the end leave
 * the existing ids alone. Authors must be people the company knows by exactly this name, because
 * their id is read straight from the lookup.
 */
const fireSafety: Story[] = [
  {
    says: ['周启明', '大家学完第一章，可以在这里说说自己门店的灭火器放在哪里、上次检查是什么时候。', 9 * day],
    topStatus: 1,
    praiseCount: 46,
    answers: [
      ['吴海峰', '南京东路店：收银台右侧两只，仓库门口两只，上周五刚检查过。', 8 * day],
      ['郑一诺', '我们店有一只压在促销架后面，今天已经挪出来了。谢谢提醒！', 7 * day],
      ['周启明', '挪出来就对了，前面一米不要再放东西。', 7 * day - hour, '郑一诺'],
    ],
  },
  {
    says: ['孙悦', '视频里“提、拔、握、压”四个字太好记了，晨会上带着大家练了一遍。', 25 * minute],
    praiseCount: 8,
  },
  {
    says: ['林晓雯', '压力表指针在黄色区域，是不是还能用？', 2 * hour],
    praiseCount: 3,
    answers: [['欧阳慧敏妮', '黄色是压力偏高，能用；红色才是压力不足，要马上报修。', hour]],
  },
  {
    says: ['Daniel Brooks', 'Very clear, even with my basic Chinese. The escape map helped most.', 5 * hour],
  },
  {
    says: [
      '冯志远',
      '上个月我们商场真的演练了一次，我把经过写下来给大家参考：\n下午三点十分警报响，第一反应是去看是不是误报，这一步就浪费了半分钟。\n店长马上让两位同事带顾客从东侧楼梯走，我负责检查试衣间和洗手间。\n试衣间里有位顾客戴着耳机，完全没有听到广播。\n到集合点以后清点人数，又发现少了一位去仓库拿货的同事。\n后来我们改了两件事：试衣间装了闪灯，去仓库的人要在白板上写名字。\n全程四分二十秒，第二次演练只用了两分五十秒。',
      day,
    ],
    essenceStatus: 1,
    praiseCount: 31,
    answers: [
      ['苏曼', '试衣间装闪灯这个办法好，我们也申请了。', 20 * hour],
      ['陈若溪', '写得很具体，已经转给其他商场的同事。', 18 * hour],
    ],
  },
  { says: ['苏曼', '请问电动车的电池可以放在仓库充电吗？', day + 3 * hour], praiseCount: 2 },
  { says: ['欧阳慧敏妮', '已学完，测验第二题差点选错。', 2 * day] },
  { says: ['吴海峰', '建议加一段厨房油锅起火的内容，我们有餐饮区。', 2 * day + 5 * hour], praiseCount: 12 },
  { says: ['郑一诺', '疏散路线图放大以后很清楚，打印了一张贴在员工通道。', 3 * day], praiseCount: 5 },
  { says: ['戚雨薇', '新人报到，第一门课打卡。', 4 * day], praiseCount: 9 },
  { says: ['何俊杰', '干粉灭火器喷过一次，没有用完，还能留着下次用吗？', 5 * day], praiseCount: 1 },
  { says: ['孙悦', '讲得很好，十分钟刚刚好。', 6 * day] },
  { says: ['冯志远', '第一！', 12 * day], praiseCount: 4 },
]

const customerTalk: Story[] = [
  {
    says: ['苏曼', '“您先看，我把两款放在一起，方便您比较”，今天用了三次，成交两单。', 3 * hour],
    praiseCount: 22,
    answers: [['吴海峰', '这句真的好用，顾客不会觉得被催。', 2 * hour]],
  },
  { says: ['郑一诺', '录音第二段里的停顿，大家注意到了吗？先听完再说话。', day], praiseCount: 7 },
  { says: ['Daniel Brooks', '对方一直不说话的时候怎么办？', 2 * day], praiseCount: 2 },
]

const firstWeek: Story[] = [
  {
    says: ['陈若溪', '欢迎新同事！第一周有任何问题都可以在这里问，我每天下班前回复。', 10 * day],
    topStatus: 1,
    praiseCount: 18,
  },
  {
    says: ['戚雨薇', '请问导师评估是我评导师，还是导师评我？', 5 * hour],
    answers: [['陈若溪', '是您评导师，请放心写。', 4 * hour]],
  },
  { says: ['孙悦', '第一周结束，感觉最有用的是第二天的安全课。', 2 * day], praiseCount: 6 },
]

const newcomerPath: Story[] = [
  {
    says: ['林晓雯', '第一阶段提前学完了，第二阶段可以先学吗？', 2 * day + 3 * hour],
    praiseCount: 3,
    answers: [['郑一诺', '学完就会打开，不用等到下一周。', 2 * day]],
  },
  { says: ['陈若溪', '每个阶段学完，记得和导师聊十分钟。', 12 * day], topStatus: 1, praiseCount: 15 },
]

/**
 * Replies need a smaller age than the comment they answer, as here with 19 hours under 20, or they
 * would seem to have been written before it.
 */
const leadClass: Story[] = [
  {
    says: ['周启明', '周四下午的课改在 305 教室。有问题就写在这里，大家都看得到。', 5 * hour],
    topStatus: 1,
    praiseCount: 12,
  },
  {
    says: ['林晓雯', '昨天的谈话练习很有用，今天就和组里的新同事试了一次。', 20 * hour],
    praiseCount: 6,
    answers: [['苏曼', '结果怎么样？我还没敢开口。', 19 * hour]],
  },
  { says: ['孙悦', '有人拍了白板上的排班表吗？', 2 * day], praiseCount: 1 },
]

const cup: Story[] = [
  {
    says: ['苏曼', '早上七点灌的热水，下午四点还烫嘴，值这个积分。', 3 * day],
    praiseCount: 17,
    answers: [['何俊杰', '杯盖好洗吗？', 2 * day]],
  },
  { says: ['吴海峰', '蓝色和照片上一样。就是没有杯套，放包里容易刮花。', 8 * day], praiseCount: 4 },
  { says: ['孙悦', '第三个了，给爸妈也换了一个。', 15 * day] },
]

const windows: Story[] = [
  {
    says: ['沈一航', '有人问能不能用自己家的东西布置。可以，只要写在说明里，比完记得带回家。', 4 * day],
    topStatus: 1,
    praiseCount: 21,
    answers: [
      ['毛小雨', '那我把外婆的缝纫机搬来！', 4 * day - hour],
      ['沈一航', '欢迎，注意不要压到电线。', 3 * day, '毛小雨'],
    ],
  },
  { says: ['潘丽华', '玻璃反光怎么拍？我试了十几张都能看见自己。', 5 * hour], praiseCount: 6 },
  {
    says: ['顾安然', '傍晚六点到六点半拍，外面暗下来，店里亮着，几乎没有反光。', 4 * hour],
    essenceStatus: 1,
    praiseCount: 33,
  },
]

/** From both stages. */
const returnsLesson: Story[] = [
  {
    says: ['何俊杰', '讲得真清楚，已经推荐给我们店了。', 4 * day],
    praiseCount: 12,
    answers: [['林晓雯', '谢谢！有顾客问到新的问题，也请告诉我。', 3 * day]],
  },
]
/**
 * Kept apart from the list above because it belongs to another entry: each has its own key in
 * stories.
 */
const returnsLessonAgain: Story[] = [
  { says: ['温书禾', '第四十秒那句“赠品一起带来就好”，我今天就用上了。', 7 * hour], praiseCount: 5 },
]

const autumnWindow: Story[] = [
  {
    says: ['任可心', '路过真的停下来看了，还以为是真的树。', 2 * day],
    praiseCount: 9,
    answers: [['苏曼', '叶子是真的，树在我脑子里。', 2 * day - hour]],
  },
  { says: ['龚建国', '鱼线用的几号？我们的老是断。', day], praiseCount: 2 },
]

/**
 * The keys serve twice, as the businessId of the comments and as the beginning of their ids. A
 * thing without a key here starts with no comments.
 */
const stories: Record<string, Story[]> = {
  'fire-safety': fireSafety,
  'first-week': firstWeek,
  'customer-talk': customerTalk,
  'subject-newcomer': newcomerPath,
  'class-lead': leadClass,
  'goods-cup': cup,
  'contest-window': windows,
  'works-returns-entry-1#1': returnsLesson,
  'works-returns-entry-2#1': returnsLessonAgain,
  'works-autumn-entry-1#1': autumnWindow,
}

/** What people have said about all things, the newest first. */
export function createComments({ company }: Demo): DemoComment[] {
  // The part that comments and replies have in common. It reads only the first three places of a
  // line, leaving the addressee to the replies. The praise count of 0 is a default that a story
  // may replace, while replies keep it. A member without a portrait gets an empty avatarId.
  const remark = (id: string, [memberName, content, ago]: Line): Remark => ({
    id,
    memberId: company.named(memberName).id,
    memberName,
    avatarId: company.named(memberName).headPortraitPath ?? '',
    content,
    createTime: Date.now() - ago,
    praiseCount: 0,
    praiseId: '',
  })

  // The list follows the order of the keys and, within each, the order the stories are written in;
  // nothing is sorted by createTime.
  return Object.entries(stories).flatMap(([businessId, comments]) =>
    comments.map(({ says, answers = [], ...marks }, at) => {
      const id = `${businessId}-comment-${at + 1}`
      // With an addressee, parentId and toMemberId both hold that person's member id, as in
      // fire-safety-comment-1-reply-3. Without one, parentId is empty and the reply is addressed
      // to the author of the comment.
      const replies = answers.map((line, number) => {
        const [, , , to] = line
        return {
          ...remark(`${id}-reply-${number + 1}`, line),
          parentId: to ? company.named(to).id : '',
          toMemberId: company.named(to ?? says[0]).id,
          toMemberName: to ?? says[0],
        }
      })
      // The marks come after the remark so that a story's own praiseCount, such as 46, replaces
      // the 0. The commentCount is taken from the replies, so the first fire-safety story gets 3,
      // and businessId comes last so that no mark can change it.
      return { ...remark(id, says), commentCount: replies.length, replies, ...marks, businessId }
    }),
  )
}
