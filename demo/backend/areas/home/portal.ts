/*
 * Puts together the data that the home routes serve: two homes in two languages, the organizations
 * to switch between, lecturers and news. `createPortal` calls one builder per home, and each
 * builder describes its modules in page order through small helpers for adverts, picked items,
 * navigation and footers. `numbered` then derives the module ids from that order. Wordings are
 * pairs with Chinese first, so the language number is used as an index throughout. Dates and
 * counts are fixed when the portal is created.
 */
import type {
  Advert,
  DataType,
  FooterEntry,
  HomeEntry,
  HomeModule,
  Lecturer,
  NavigationEntry,
  PickedItem,
  SpecialColumnItem,
} from '@/api/home'
import type { NewsDetails } from '@/api/news'
import { bannerPath, cupPath, highBannerPath, type Words } from '../../banners.ts'
import type { Demo } from '../../index.ts'
import { day, hour } from '../../time.ts'
import { createTeachers } from '../knowledge/library.ts'

/** A home page as its administrators have put it together, in one language. */
export type DemoHome = {
  /**
   * Ends in '-en' for the English version; the routes read the language from that ending.
   */
  id: string
  organizationId: string
  footer: FooterEntry[]
  modules: DemoModule[]
}

/**
 * Adverts and content are kept with their module here, but the module route leaves them out and
 * sends them through routes of their own, by module id.
 */
type DemoModule = HomeModule & { adverts?: Advert[]; content?: (PickedItem | SpecialColumnItem)[] }

export type Portal = {
  /** The homes that learners may switch to; the last one opens first. */
  organizations: HomeEntry[]
  /**
   * None of these ids occurs in `homes`: what such a home shows comes from a canvas, and its
   * footer is borrowed from the firm.
   */
  businessHomes: HomeEntry[]
  /** `{origin}` stands for the platform's own address. */
  homes: DemoHome[]
  lecturers: Lecturer[]
  /**
   * `organizationId` and `categoryId` are there for the filters of the news lists; the detail
   * route takes them out again.
   */
  news: (NewsDetails & { organizationId: string; categoryId: string })[]
}

/**
 * Ties the sales department's entry, home, news and the link in the firm's navigation together;
 * they find each other only by this id.
 */
const salesId = 'dept-sales'

/** What the home pages of the demo company show: the firm's own, and that of its sales department. */
export function createPortal(demo: Demo): Portal {
  // Lecturers are filtered by type before the list is cut to twelve, so teachers of another type
  // do not use up places.
  const { company, of } = demo
  const firmId = company.organization.id
  const branch: HomeEntry = { id: salesId, name: '华东销售部' }
  // The outer loop is the language, which gives firm, sales, firm in English, sales in English.
  // Filtered by organization, that leaves Chinese at index 0 and English at index 1, the order in
  // which the config route picks by language. Looping over the organizations first would keep this
  // too, but swapping the languages would not.
  return {
    organizations: [branch, { id: firmId, name: company.organization.name }],
    businessHomes: [{ id: 'business-stores', name: '门店业务部', type: 1 }],
    homes: [0, 1].flatMap((language) => [firmHome(firmId, language), salesHome(language)]),
    lecturers: of(createTeachers)
      .filter(({ lecturerType }) => lecturerType === 0)
      .slice(0, 12)
      .map(({ id, lecturerName = '', headPortraitPath, teacherOrg: organizationName, levelName }) => ({
        id,
        lecturerName,
        lecturer: { headPortraitPath, organizationName, levelName },
      })),
    news: newsOf(firmId),
  }
}

/* The two homes. `language` is 0 for Chinese, 1 for English. */

function firmHome(organizationId: string, language: number): DemoHome {
  // The `!` holds because `createPortal` passes only 0 and 1.
  const say = (words: Words): string => words[language]!
  // The id is also the stem of the module ids, so renaming a home renames all its modules.
  const id = language ? 'home-firm-en' : 'home-firm'
  // The position of a module in this list decides its id. The canvas of the shops names
  // 'home-firm-3', which is the third module, 'Due this month'; a module inserted above it would
  // make that block show something else. `regionCode` also differs by module: JSON text of the
  // entries for 'quick-nav', a plain key such as 'rank-topic' for 'rank'.
  return {
    id,
    organizationId,
    footer: footer(language, ['home', 'course', 'live', 'ask', 'apply', 'profile']),
    modules: numbered(id, [
      {
        moduleCode: 'big-banner',
        name: '',
        adverts: [
          advert('fire', language, { linkType: 1, linkAddress: '/study/course/detail/fire-safety' }),
          advert('live', language, { linkType: 2, linkAddress: '/activity/gensee/detail/live-service' }),
          advert('newcomer', language, {
            linkType: 3,
            linkAddress: '/study/subject/detail/subject-newcomer',
            businessId: 'subject-newcomer',
          }),
          advert('standard', language, {
            linkType: 4,
            linkAddress: '{origin}/app/pages/service-standard',
          }),
        ],
      },
      {
        moduleCode: 'quick-nav',
        name: '',
        regionCode: JSON.stringify([
          ...navigation(language, ['course', 'special', 'activity', 'knowledge', 'ask', 'news', 'ranking']),
          ...navigation(language, ['shop', 'competition', 'practice', 'game', 'mail']),
        ]),
        urlConfigCode: JSON.stringify([
          { name: say(['华东销售部', 'East China']), url: `/home?id=${salesId}` },
          { name: '旧首页', url: '/home?id=closed', hidden: true },
        ] satisfies NavigationEntry[]),
      },
      {
        moduleCode: 'layout',
        name: say(['本月必修', 'Due this month']),
        appStyle: 'layout-1',
        content: [
          picked(9, 'fire-safety'),
          picked(10, 'subject-newcomer'),
          picked(3, 'exam-safety'),
          picked(1, 'class-lead'),
        ],
      },
      {
        moduleCode: 'small-banner',
        name: '',
        adverts: [
          advert('lottery', language, { linkType: 9, linkAddress: '/lottery/lottery-spring' }),
          advert('contest', language, { linkType: 7, linkAddress: '/match/detail/contest-window' }),
          advert('check', language, { linkType: 5, linkAddress: 'article' }),
          advert('graph', language, { linkType: 4, url: '/knowledge-map' }),
        ],
      },
      { moduleCode: 'newest', name: say(['新课上架', 'New']), style: '1', type: 0, companyType: 1 },
      {
        moduleCode: 'layout',
        name: say(['正在进行', 'Happening now']),
        appStyle: 'layout-2',
        content: [
          picked(2, 'live-windows'),
          picked(4, 'survey-first-week'),
          picked(3, 'exam-service'),
          picked(3, 'exam-guarded'),
          picked(1, 'class-academy'),
          picked(6, 'outside-fair', '秋季行业交流会'),
        ],
      },
      {
        moduleCode: 'hottest',
        name: say(['大家都在学', 'Popular']),
        style: 2,
        type: 0,
        companyType: 1,
        dataRange: 1,
      },
      {
        moduleCode: 'layout',
        name: say(['安全生产月', 'Safety month']),
        appStyle: 'layout-3',
        content: [
          picked(9, 'check-handbook'),
          picked(9, 'short-1'),
          picked(9, 'short-2'),
          picked(10, 'subject-safety-page'),
        ],
      },
      {
        moduleCode: 'library-special-column',
        name: say(['专栏', 'Columns']),
        content: ['newcomer', 'standard', 'check', 'season'].map((name) => ({
          id: `column-${name}`,
          imagePath: bannerPath(name, language === 1),
          dataLink: '{origin}/app/pages/service-standard',
        })),
      },
      {
        moduleCode: 'rank',
        name: say(['热门知识', 'Popular documents']),
        regionCode: 'rank-knowledge',
        dataSource: 0,
      },
      {
        moduleCode: 'rank',
        name: say(['热门话题', 'Popular topics']),
        regionCode: 'rank-topic',
        dataSource: 0,
      },
      {
        moduleCode: 'rank',
        name: say(['热门讨论', 'Popular questions']),
        regionCode: 'rank-question',
        dataSource: 0,
      },
      { moduleCode: 'lecturer', name: say(['讲师风采', 'Our lecturers']) },
      { moduleCode: 'news', name: say(['公司资讯', 'Company news']), appStyle: 'app-news-2' },
    ]),
  }
}

function salesHome(language: number): DemoHome {
  const say = (words: Words): string => words[language]!
  const id = language ? 'home-sales-en' : 'home-sales'
  // The canvas of the shops takes its banner from 'home-sales-1', so the 'big-banner' has to stay
  // first. In the navigation the picture fields are spread after the entry, because `navigation`
  // sets `img` to null and the later value wins.
  return {
    id,
    organizationId: salesId,
    footer: footer(language, ['home', 'subject', 'game', 'mall', 'competition', 'discover', 'profile']),
    modules: numbered(id, [
      {
        moduleCode: 'big-banner',
        name: '',
        adverts: [
          advert(
            'sales',
            language,
            { linkType: 1, linkAddress: '/study/course/detail/customer-talk' },
            'high',
          ),
          advert('season', language, { linkType: 1, linkAddress: '/study/course/detail/short-5' }, 'high'),
        ],
      },
      {
        moduleCode: 'quick-nav',
        name: '',
        regionCode: JSON.stringify([
          ...navigation(language, ['course', 'special', 'ranking']),
          ...navigation(language, ['competition']).map((entry) => ({
            ...entry,
            img: true,
            imgPath: cupPath,
          })),
        ]),
        urlConfigCode: 'quick-nav',
      },
      {
        moduleCode: 'layout',
        name: say(['门店必备', 'For every shop']),
        appStyle: 'layout-3',
        content: [picked(9, 'customer-talk'), picked(9, 'daily-lessons'), picked(10, 'subject-manager')],
      },
      { moduleCode: 'hottest', name: say(['大家都在学', 'Popular']), style: 1, type: 0, companyType: 2 },
      { moduleCode: 'newest', name: say(['新课上架', 'New']), style: '3', type: 0, companyType: 2 },
    ]),
  }
}

/**
 * Gives each module its id and each piece of content its place, so the builders above need not
 * write either. Modules and items are copied, not changed.
 */
function numbered(homeId: string, modules: Omit<DemoModule, 'id'>[]): DemoModule[] {
  return modules.map((module, index) => {
    // Ids count from 1, `appSort` from 0: the first module of 'home-sales' is 'home-sales-1', and
    // its first item would have `appSort` 0.
    const id = `${homeId}-${index + 1}`
    const content = module.content?.map((item, appSort) => ({ ...item, appSort }))
    // The content is spread last so that the sorted copy replaces the one in `module`. For a
    // module without content `undefined` is spread, which adds nothing, so no empty `content` key
    // appears.
    return { ...module, id, ...(content && { content }) }
  })
}

/** Something that an administrator has put on the page. Most things bear their own name there. */
function picked(dataType: DataType, dataId: string, dataName?: string): PickedItem {
  // Without a name `dataName` is undefined and drops out of the JSON; 'outside-fair' is the one
  // pick here that brings its own.
  return { dataType, dataId, dataName }
}

function advert(
  name: string,
  language: number,
  link: Pick<Advert, 'linkType' | 'linkAddress' | 'businessId' | 'url'>,
  form?: 'high',
): Advert {
  // Titles exist in Chinese only; the language changes the picture, not the title. A new advert
  // needs an entry here, since the `!` below would let a missing title through as undefined.
  const titles: Record<string, string> = {
    fire: '十分钟学会灭火器',
    live: '门店服务直播',
    newcomer: '新员工三十天',
    standard: '门店服务标准',
    contest: '橱窗陈列大赛',
    check: '安全生产月',
    lottery: '新春学习抽奖',
    graph: '知识图谱',
    sales: '听懂顾客，说清方案',
    season: '橱窗陈列的三个层次',
  }
  // `form` chooses the function that makes the path, and the call after the brackets runs it:
  // 'high' takes the high banner, no form the ordinary one.
  const path = (form ? highBannerPath : bannerPath)(name, language === 1)
  // The id carries no language, so 'advert-fire' stands in both versions of the firm's home.
  // Lookups by advert id across all homes therefore meet it twice, with the same link but another
  // picture.
  return { id: `advert-${name}`, title: titles[name]!, appImagePath: path, ...link }
}

/**
 * Keyed by the codes that `navigation` is called with; a code without an entry makes it throw
 * while the portal is being built.
 */
const areas: Record<string, Words> = {
  course: ['课程', 'Courses'],
  special: ['专题', 'Learning paths'],
  activity: ['活动', 'Activities'],
  knowledge: ['知识', 'Documents'],
  ask: ['问答', 'Community'],
  news: ['资讯', 'News'],
  ranking: ['排行榜', 'Rankings'],
  shop: ['积分商城', 'Rewards'],
  competition: ['赛事', 'Matches'],
  practice: ['练习', 'Practice'],
  game: ['答题游戏', 'Quiz game'],
  mail: ['邮件', 'Mail'],
}

/** What colleagues are compared by. */
const rankings = ['rank-finish-course', 'rank-study-time', 'rank-class-hour', 'rank-credit', 'rank-integral']

/**
 * Entries have the same keys whatever the code, with null where nothing applies. Only 'ranking'
 * gets a `rank` object, which lists the kinds of ranking to offer.
 */
function navigation(language: number, codes: string[]): object[] {
  return codes.map((code) => ({
    code,
    name: areas[code]![language]!,
    img: null,
    url: null,
    rank:
      code === 'ranking' ? { dataSource: 0, dataRange: null, rankType: rankings, displayMode: null } : null,
  }))
}

/**
 * The keys are the names passed to `footer`, and they also become the tab's id and picture name. A
 * name without an entry here throws when the portal is built.
 */
const tabs: Record<string, { url: string; name: Words }> = {
  home: { url: '/home', name: ['首页', 'Home'] },
  course: { url: '/home/course', name: ['课程', 'Courses'] },
  subject: { url: '/home/subject', name: ['专题', 'Learning paths'] },
  live: { url: '/home/gensee/0', name: ['直播', 'Live'] },
  ask: { url: '/home/ask', name: ['问答', 'Ask'] },
  apply: { url: '/apply/index', name: ['应用', 'Apps'] },
  news: { url: '/home/new', name: ['资讯', 'News'] },
  mall: { url: '/home/integralMall', name: ['商城', 'Mall'] },
  competition: { url: '/match/index', name: ['赛事', 'Matches'] },
  game: { url: '/home/game', name: ['游戏', 'Quiz'] },
  discover: { url: '/discover/index', name: ['发现', 'Discover'] },
  profile: { url: '/home/profile', name: ['我的', 'Me'] },
}

function footer(language: number, names: string[]): FooterEntry[] {
  // The order of the names is the order of the tabs. In the firm's footer 'live' stands third, so
  // it becomes 'tab-live' with `sort` 2.
  return names.map((img, sort) => ({
    id: `tab-${img}`,
    name: tabs[img]!.name[language]!,
    url: tabs[img]!.url,
    sort,
    show: 1,
    img,
  }))
}

/* What their blocks show */

export const newsCategories = [
  { id: 'news-events', name: '活动' },
  { id: 'news-people', name: '人物' },
  { id: 'news-rules', name: '制度' },
]

/**
 * Writes the stories once and issues them for both organizations, so the two lists differ only in
 * id and organization. The routes rely on the stories standing newest first, as they cut the lists
 * without sorting.
 */
function newsOf(firmId: string): Portal['news'] {
  // The path goes behind `/app/#`, so the app's own router opens it in the browser without a page
  // load from the server.
  const link = (path: string, text: string): string => `<a href="/app/#${path}">${text}</a>`
  const fireSafety = link('/study/course/detail/fire-safety', '消防安全入门')
  // A story brings either `text`, two paragraphs that are wrapped in HTML below with the banner
  // between them, or `content`, which is finished HTML and wins if both are given. `banner` is
  // optional and also supplies the cover.
  const stories: {
    title: string
    summary: string
    banner?: string
    text?: [string, string]
    content?: string
  }[] = [
    {
      title: '冬季消防演练本周五举行',
      summary: '各楼层按疏散路线撤离，集合点在北门广场。',
      banner: 'fire',
      text: [
        '周五下午三点，铃声响起后请放下手上的工作，沿最近的安全出口下楼，不乘电梯。安全员会在广场清点人数。',
        `还不会用灭火器？演练前先学${fireSafety}，只要十分钟。附件：<a href="/api/v1/human/file/download?id=file-map">三楼疏散路线</a>`,
      ],
    },
    {
      title: '橱窗陈列大赛开始报名',
      summary: '每家门店提交一组照片，月底评选。',
      banner: 'contest',
      text: [
        '把新春橱窗拍下来：一张全景，两张细节，再配一句你的想法。',
        `同事们的作品已经陆续上传，到${link('/match/detail/contest-window', '橱窗陈列大赛')}看看。`,
      ],
    },
    {
      title: '新版服务标准发布',
      summary: '三十秒问候，先听完再推荐。',
      banner: 'standard',
      text: [
        '新标准只有一页纸：进店三十秒内问候，听完顾客的话，再推荐两件以内的商品。',
        `本月内请每位同事和店长练习一次，练习用的句子在${link('/knowledge/detail/knowledge-phrases', '门店常用话术')}里。`,
      ],
    },
    {
      title: '急救员实操班还有六个名额',
      summary: '学完可担任本楼层急救员。',
      text: [
        '两天的实操课教心肺复苏、止血包扎和 AED 的使用，通过考核的同事会拿到急救员证。',
        `每家门店至少一人，${link('/class/signup/class-first-aid', '现在报名')}。`,
      ],
    },
    {
      // Copied from the firm's articles in its messenger.
      title: '年度学习达人名单公布',
      summary: '学满五十小时的同事，比去年多了一半。',
      content: `
        <section style="width: 677px; font-size: 16px; line-height: 1.75em; box-sizing: border-box;">
          <section style="margin: 10px 0; text-align: center;"><section style="display: inline-block; padding: 4px 16px; border: 1px solid rgb(206, 111, 49);"><span style="color: rgb(206, 111, 49);"><strong>年度学习达人</strong></span></section></section>
          <section><span>今年学满五十小时的同事比去年多了一半。</span></section>
          <section><span>大家学得最多的一门课，是${fireSafety}。</span></section>
          <section><br></section>
          <table style="width: 677px;"><thead><tr><th>片区</th><th>姓名</th><th>小时</th></tr></thead><tbody>
            <tr><td rowspan="2">华东</td><td>林晓雯</td><td>86</td></tr><tr><td>许嘉禾</td><td>71</td></tr>
            <tr><td>华南</td><td>周启明</td><td>64</td></tr>
          </tbody></table>
          <section><span>颁奖时间：<s>12 月 20 日</s> 12 月 27 日</span></section>
          <section><span>名单贴在各办公区的公告栏，详情请向所在部门咨询。</span></section>
        </section>`,
    },
    {
      title: '热线服务组获评季度之星',
      summary: '平均接听时长缩短了二十秒。',
      banner: 'live',
      text: [
        '“先把顾客的话复述一遍，后面就快了。”这个季度，热线服务组用这一句话赢得了最高的满意度。',
        `他们的做法收进了${link('/study/course/detail/customer-talk', '听懂顾客，说清方案')}。`,
      ],
    },
  ]
  // The firm's six stories come first, then the same six for sales. Numbers follow from the index:
  // the third story (index 2) is 4 days and 3 hours old, counted from the creation of the portal,
  // and has 320 - 74 = 246 visitors. A tenth story would fall to -13, so the step has to shrink if
  // the list grows that far. Categories repeat after three stories, and every second story has no
  // source. The empty pair is the default for a story that has only `content`.
  return [firmId, salesId].flatMap((organizationId) =>
    stories.map(({ title, summary, banner, text: [first, second] = ['', ''], content }, index) => ({
      id: `news-${organizationId === firmId ? 'firm' : 'sales'}-${index + 1}`,
      organizationId,
      title,
      summary,
      createTime: Date.now() - index * 2 * day - 3 * hour,
      visitors: 320 - index * 37,
      ...(banner && { cover: banner, coverPath: bannerPath(banner, false) }),
      categoryId: newsCategories[index % 3]!.id,
      source: index % 2 ? undefined : '行政部',
      content:
        content ??
        `<p>${first}</p>${banner ? `<p><img src="${bannerPath(banner, false)}"></p>` : ''}<p>${second}</p>`,
    })),
  )
}
