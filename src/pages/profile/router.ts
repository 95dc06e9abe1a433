/*
 * Maps the profile area's paths to named routes and declares, for each name, the values a caller
 * gives. The two halves are joined only by the name and by the param names in the path, so they
 * have to change together. Apart from the settings screen, the routes show the shared `notBuilt`
 * component. The tables for jobs and training are spread in at the end, so `profileRouter` hands
 * over all three as one list. Titles and other marks sit in `meta`, which vue-router passes on
 * without acting on it.
 */
import type { RouteRecordRaw } from 'vue-router'
import { notBuilt } from '@/components/notBuilt'
import { jobsRouter } from './jobs/router'
import { profileTrainRouter } from './train/router'

/**
 * The imports and the export make this file a module, and so `declare module` adds to the existing
 * one instead of standing in for it. Interfaces of one name merge: the routers for jobs and
 * training add their keys to the same `Screens`, and a key that appears twice must have the same
 * type both times. Nothing of this block is left at run time, and the table below isn't checked
 * against it: a key without a route is noticed only when vue-router looks for the name.
 */
declare module '@/commons/navigation' {
  // Keys are the route names letter for letter, odd capitals included: `profile-scorenum` stays in
  // lower case though its path says `scoreNum`. Most values are path params, and their keys must
  // match the names after the colons: `{ id: 'a1', orderId: 'b2' }` turns
  // `/order-evaluation/:id/:orderId` into `/order-evaluation/a1/b2`. Some values have no place in
  // their paths: `processWorksId` and `judgesOnce` of `profile-scoretab`, `routeTitle` of
  // `profile-mySubordinate`, and the five of `profile-offline`. The path alone doesn't hold those.
  interface Screens {
    'profile-myDownload': NoValues
    'profile-setting': NoValues
    'setting-modify-password': { step: string }
    'setting-about': NoValues
    'document-preview': NoValues
    'profile-learnTime': NoValues
    'profile-myCollection': { id: string }
    'profile-center': { id: string }
    'profile-center-phone-input': { id: string }
    'profile-center-phone-validate': { id: string }
    'profile-center-changeEmail': { id: string }
    'profile-center-changeSummary': { id: string }
    'profile-mytasks': NoValues
    'profile-mystudybill': NoValues
    'profile-mycourse': NoValues
    'profile-mysubject': NoValues
    'profile-myknowledge': NoValues
    'profile-mygensee': NoValues
    'profile-myexam': NoValues
    'profile-mycert': NoValues
    'profile-mypellow': NoValues
    'profile-lecturer': NoValues
    'profile-mymatch': NoValues
    'profile-myjudges': NoValues
    'profile-myworks': NoValues
    'profile-editworks': { id: string }
    'profile-matchlist': NoValues
    'profile-scoretab': { id: string; tabId: string; processWorksId?: string; judgesOnce?: boolean }
    'profile-scorenum': { businessId: string; type: string; judgesOnce: boolean }
    'profile-lecturerEdit': { id: string }
    'profile-expert': NoValues
    'profile-tags': NoValues
    /**
     * This name has no dash, unlike its neighbour `profile-tags`, and the route below uses the
     * same form. That route sets no `meta` at all, like `profile-ratingRule`, so code that reads a
     * title or the keep-alive mark has to allow for both being undefined.
     */
    profileTagsSearch: NoValues
    'profile-myresearch': NoValues
    'profile-myclass': NoValues
    'profile-offline': {
      /**
       * None of the five values here is in the path `/profile/offline`, so the path doesn't say
       * what is to be studied. All five are required: a caller must pass something of the right
       * type for each.
       */
      url: string
      /**
       * In the other entries of this interface, an `id` is also an `:id` in the path. Here it
       * isn't, so it can't be read from the route's path params.
       */
      id: string
      /**
       * A closed set: `'Course'` with a capital doesn't compile, and neither does leaving it out.
       * The case beside course and knowledge is written as `'none'`.
       */
      type: 'course' | 'knowledge' | 'none'
      /**
       * An open string next to the closed `type`: the compiler lets through whatever spelling is
       * passed, so a misspelt value shows only at run time.
       */
      resType: string
      /**
       * Required, so `false` has to be written out. It keeps its meaning only while it travels as
       * a boolean: turned into text, `false` becomes `'false'`, which counts as true in a
       * condition. `judgesOnce` of `profile-scorenum` does become text, being part of its path,
       * and is listed in that route's `meta.flags`.
       */
      noTimeFlag: boolean
    }
    'profile-ask': NoValues
    'profile-myAskContent': NoValues
    'profile-myAskExpert': NoValues
    'profile-myAskQuestion': NoValues
    'profile-myAskArticle': NoValues
    'profile-myAskAnswer': NoValues
    'profile-myManagement': NoValues
    'profile-reportAudit': { id: string; type: string; auditStatus: string }
    'my-integral-mall-order': NoValues
    'profile-mySubordinate': { routeTitle?: string }
    'profile-mySubordinate-detail': NoValues
    'profile-myApproval': NoValues
    'profile-myApproval-detail': { id: string }
    'profile-approval-list': NoValues
    'order-details': { id: string }
    'order-evaluation': { id: string; orderId: string }
    'my-iflow': NoValues
    'order-search': { id: string }
    /**
     * The name is a bare `language`, though the path is `/profile/language`. Names belong to the
     * whole router and not to one area, and vue-router drops an earlier top-level record when
     * another of the same name is added. A short name like this must therefore not be used again
     * in a different table.
     */
    language: NoValues
    'business-notice': NoValues
    'Integral-exchange': NoValues
    'profile-setAddress': { type: string }
    'profile-address': NoValues
    'profile-mySubscribe': NoValues
    'profile-reward': NoValues
    'profile-receivedAndGivenReward': NoValues
    'profile-integralGrade': NoValues
    'profile-ratingRule': NoValues
    'profile-list': { id: string }
    'profile-initiateVote': { type: string; id: string }
    'profile-voteDetail': { type: string; id: string }
    'profile-externalaCtivity': NoValues
  }
}

/**
 * The order of entries doesn't decide between a longer and a shorter path: a param stops at a
 * slash, so `/profile/center/7/phoneInput` can't fall to `/profile/center/:id`. The params are all
 * required, and an empty `id` can't make an address for `/profile/list/:id`. Five paths stand
 * outside `/profile/`, among them `/my-iflow` and `/order-details/:id`, so a test for that prefix
 * would miss them. `/profile/mystudybill` is spelled out again in `cardToShare`, and its name in
 * `enterStudyBill`: a rename has to reach both.
 */
export const profileRouter: RouteRecordRaw[] = [
  {
    path: '/profile/myDownload',
    name: 'profile-myDownload',
    component: notBuilt,
    meta: { title: { zh: '我的下载', en: 'Downloads' } },
  },
  {
    path: '/profile/setting',
    name: 'profile-setting',
    // The one route of this table with a screen of its own. The import stands inside a function,
    // so the screen's code is fetched at the first visit; as a plain import at the top, it would
    // load together with the router. The function has to return the promise: vue-router waits for
    // it before it ends the navigation, and a failed fetch makes the navigation fail.
    component: () => import('./ProfileSetting.vue'),
    meta: { title: { zh: '设置', en: 'Settings' } },
  },
  {
    path: '/profile/setting/modifyPwd/:step',
    name: 'setting-modify-password',
    component: notBuilt,
    meta: { title: { zh: '修改密码', en: 'Change password' } },
  },
  {
    path: '/profile/setting/about',
    name: 'setting-about',
    component: notBuilt,
    meta: { title: { zh: '关于我们', en: 'About us' } },
  },
  {
    path: '/profile/setting/documentPreview',
    name: 'document-preview',
    component: notBuilt,
    meta: { title: { zh: '文档预览模式', en: 'Document preview mode' } },
  },
  {
    path: '/profile/learnTime',
    name: 'profile-learnTime',
    component: notBuilt,
    meta: { title: { zh: '学习时长', en: 'Study time' }, keepAlive: true },
  },
  {
    path: '/profile/myCollection/:id',
    name: 'profile-myCollection',
    component: notBuilt,
    meta: { title: { zh: '我的收藏', en: 'Collections' }, keepAlive: true },
  },
  {
    path: '/profile/center/:id',
    name: 'profile-center',
    component: notBuilt,
    meta: { title: { zh: '个人信息', en: 'Personal information' } },
  },
  {
    path: '/profile/center/:id/phoneInput',
    name: 'profile-center-phone-input',
    component: notBuilt,
    meta: { title: { zh: '添加号码', en: 'Add number' } },
  },
  {
    path: '/profile/center/:id/phoneValidate',
    name: 'profile-center-phone-validate',
    component: notBuilt,
    meta: { title: { zh: '手机设置', en: 'Phone number' } },
  },
  {
    path: '/profile/center/:id/changeEmail',
    name: 'profile-center-changeEmail',
    component: notBuilt,
    meta: { title: { zh: '修改邮箱', en: 'Change e-mail' } },
  },
  {
    path: '/profile/center/:id/changeSummary',
    name: 'profile-center-changeSummary',
    component: notBuilt,
    meta: { title: { zh: '学习宣言', en: 'Study motto' } },
  },
  {
    path: '/profile/mytasks',
    name: 'profile-mytasks',
    component: notBuilt,
    meta: { title: { zh: '我的任务', en: 'My tasks' }, keepAlive: true },
  },
  {
    path: '/profile/mystudybill',
    name: 'profile-mystudybill',
    component: notBuilt,
    meta: { title: { zh: '我的学习账单', en: 'My study bill' } },
  },
  {
    path: '/profile/mycourse',
    name: 'profile-mycourse',
    component: notBuilt,
    meta: { title: { zh: '我的课程', en: 'My courses' }, keepAlive: true },
  },
  {
    path: '/profile/mysubject',
    name: 'profile-mysubject',
    component: notBuilt,
    meta: { title: { zh: '我的专题', en: 'My learning paths' }, keepAlive: true },
  },
  {
    path: '/profile/myknowledge',
    name: 'profile-myknowledge',
    component: notBuilt,
    meta: { title: { zh: '我的知识', en: 'My knowledge' }, keepAlive: true },
  },
  {
    path: '/profile/mygensee',
    name: 'profile-mygensee',
    component: notBuilt,
    meta: { title: { zh: '我的直播', en: 'My live broadcasts' }, keepAlive: true },
  },
  {
    path: '/profile/myexam',
    name: 'profile-myexam',
    component: notBuilt,
    meta: { title: { zh: '我的考试', en: 'My exams' }, keepAlive: true },
  },
  {
    path: '/profile/mycert',
    name: 'profile-mycert',
    component: notBuilt,
    meta: { title: { zh: '我的证书', en: 'My certificates' }, keepAlive: true },
  },
  {
    path: '/profile/mypellow',
    name: 'profile-mypellow',
    component: notBuilt,
    meta: { title: { zh: '我的Pellow', en: 'My Pellow' }, keepAlive: true },
  },
  {
    path: '/profile/lecturer',
    name: 'profile-lecturer',
    component: notBuilt,
    meta: { title: { zh: '我是讲师', en: 'Lecturer' }, keepAlive: true },
  },
  {
    path: '/profile/mymatch',
    name: 'profile-mymatch',
    component: notBuilt,
    meta: { title: { zh: '我的竞赛', en: 'My competitions' } },
  },
  {
    path: '/profile/myjudges',
    name: 'profile-myjudges',
    component: notBuilt,
    meta: { title: { zh: '我是评委', en: 'Judging' }, keepAlive: true },
  },
  {
    path: '/profile/myworks',
    name: 'profile-myworks',
    component: notBuilt,
    meta: { title: { zh: '我的作品', en: 'My works' }, keepAlive: true },
  },
  {
    path: '/profile/editworks/:id',
    name: 'profile-editworks',
    component: notBuilt,
    meta: { title: { zh: '编辑作品', en: 'Edit work' } },
  },
  {
    path: '/profile/matchlist',
    name: 'profile-matchlist',
    component: notBuilt,
    meta: { title: { zh: '我的赛事', en: 'My contests' }, keepAlive: true },
  },
  {
    path: '/profile/scoretab/:id/:tabId',
    name: 'profile-scoretab',
    component: notBuilt,
    meta: { title: { zh: '评分表评分', en: 'Score table' } },
  },
  {
    path: '/profile/scoreNum/:businessId/:type/:judgesOnce',
    name: 'profile-scorenum',
    component: notBuilt,
    meta: { title: { zh: '评委评分', en: 'Judge score' }, flags: ['judgesOnce'] },
  },
  {
    path: '/profile/lecturerEdit/:id',
    name: 'profile-lecturerEdit',
    component: notBuilt,
    meta: { title: { zh: '编辑简介', en: 'Edit introduction' } },
  },
  {
    path: '/profile/expert',
    name: 'profile-expert',
    component: notBuilt,
    meta: { title: { zh: '我是专家', en: 'Expert pages' }, keepAlive: true },
  },
  {
    path: '/profile/tags',
    name: 'profile-tags',
    component: notBuilt,
    meta: { title: { zh: '选择话题', en: 'Choose topics' } },
  },
  { path: '/profile/tagsSearch', name: 'profileTagsSearch', component: notBuilt },
  {
    path: '/profile/myresearch',
    name: 'profile-myresearch',
    component: notBuilt,
    meta: { title: { zh: '我的调研', en: 'My surveys' }, keepAlive: true },
  },
  {
    path: '/profile/myclass',
    name: 'profile-myclass',
    component: notBuilt,
    meta: { title: { zh: '我的班级', en: 'My classes' }, keepAlive: true },
  },
  {
    path: '/profile/offline',
    name: 'profile-offline',
    component: notBuilt,
    meta: { title: { zh: '离线学习', en: 'Offline study' } },
  },
  {
    path: '/profile/myAsk',
    name: 'profile-ask',
    component: notBuilt,
    meta: { title: { zh: '我的Murmel', en: 'My Murmel' }, keepAlive: true },
  },
  {
    path: '/profile/myAskContent',
    name: 'profile-myAskContent',
    component: notBuilt,
    meta: { title: { zh: '我关注的内容', en: 'Content I follow' }, keepAlive: true },
  },
  {
    path: '/profile/myAskExpert',
    name: 'profile-myAskExpert',
    component: notBuilt,
    meta: { title: { zh: '我关注的专家', en: 'Experts I follow' } },
  },
  {
    path: '/profile/myAskQuestion',
    name: 'profile-myAskQuestion',
    component: notBuilt,
    meta: { title: { zh: '我的提问', en: 'My questions' }, keepAlive: true },
  },
  {
    path: '/profile/myAskArticle',
    name: 'profile-myAskArticle',
    component: notBuilt,
    meta: { title: { zh: '我的文章', en: 'My articles' }, keepAlive: true },
  },
  {
    path: '/profile/myAskAnswer',
    name: 'profile-myAskAnswer',
    component: notBuilt,
    meta: { title: { zh: '我的回答', en: 'My answers' }, keepAlive: true },
  },
  {
    path: '/profile/myManagement',
    name: 'profile-myManagement',
    component: notBuilt,
    meta: { title: { zh: '我的管理', en: 'Management' }, keepAlive: true },
  },
  {
    path: '/profile/reportAudit/:id/:type/:auditStatus',
    name: 'profile-reportAudit',
    component: notBuilt,
    meta: { title: { zh: '举报审核', en: 'Report review' } },
  },
  {
    path: '/my-integral-mall-order',
    name: 'my-integral-mall-order',
    component: notBuilt,
    meta: { title: { zh: '我的商城订单', en: 'My orders' } },
  },
  {
    path: '/profile/mySubordinate',
    name: 'profile-mySubordinate',
    component: notBuilt,
    meta: { title: { zh: '我的下属', en: 'My team' }, keepAlive: true },
  },
  {
    path: '/profile/subordinate/detail',
    name: 'profile-mySubordinate-detail',
    component: notBuilt,
    meta: { title: { zh: '下属主页', en: 'Team member' }, keepAlive: true },
  },
  {
    path: '/profile/myApproval',
    name: 'profile-myApproval',
    component: notBuilt,
    meta: { title: { zh: '我的审批', en: 'My approvals' }, keepAlive: true },
  },
  {
    path: '/profile/myApproval/detail/:id',
    name: 'profile-myApproval-detail',
    component: notBuilt,
    meta: { title: { zh: '审批详情', en: 'Approval' }, keepAlive: true },
  },
  {
    path: '/profile/approvalList',
    name: 'profile-approval-list',
    component: notBuilt,
    meta: { title: { zh: '全部审批人', en: 'All approvers' }, keepAlive: true },
  },
  {
    path: '/order-details/:id',
    name: 'order-details',
    component: notBuilt,
    meta: { title: { zh: '订单详情', en: 'Order' } },
  },
  {
    path: '/order-evaluation/:id/:orderId',
    name: 'order-evaluation',
    component: notBuilt,
    meta: { title: { zh: '订单评价', en: 'Review order' } },
  },
  {
    path: '/my-iflow',
    name: 'my-iflow',
    component: notBuilt,
    meta: { title: { zh: '积分流水', en: 'Points history' } },
  },
  {
    path: '/order-search/:id',
    name: 'order-search',
    component: notBuilt,
    meta: { title: { zh: '订单搜索', en: 'Search orders' } },
  },
  {
    path: '/profile/language',
    name: 'language',
    component: notBuilt,
    meta: { title: { zh: '语言', en: 'Language' } },
  },
  {
    path: '/profile/business-notice',
    name: 'business-notice',
    component: notBuilt,
    meta: { title: { zh: '运营公告', en: 'Announcements' }, keepAlive: true },
  },
  {
    path: '/profile/Integral-exchange',
    name: 'Integral-exchange',
    component: notBuilt,
    meta: { title: { zh: '积分兑换', en: 'Exchange points' } },
  },
  {
    path: '/profile/setAddress/:type',
    name: 'profile-setAddress',
    component: notBuilt,
    meta: { title: { zh: '新增收货地址', en: 'New address' } },
  },
  {
    path: '/profile/address',
    name: 'profile-address',
    component: notBuilt,
    meta: { title: { zh: '收货地址', en: 'Delivery addresses' } },
  },
  {
    path: '/profile/mySubscribe',
    name: 'profile-mySubscribe',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  { path: '/profile/reward', name: 'profile-reward', component: notBuilt, meta: { keepAlive: true } },
  {
    path: '/profile/receivedAndGivenReward',
    name: 'profile-receivedAndGivenReward',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  {
    path: '/profile/integralGrade',
    name: 'profile-integralGrade',
    component: notBuilt,
    meta: { keepAlive: true },
  },
  { path: '/profile/ratingRule', name: 'profile-ratingRule', component: notBuilt },
  {
    path: '/profile/list/:id',
    name: 'profile-list',
    component: notBuilt,
    meta: { title: { zh: '投票列表', en: 'Votes' }, keepAlive: true },
  },
  {
    path: '/profile/initiateVote/:type/:id',
    name: 'profile-initiateVote',
    component: notBuilt,
    meta: { title: { zh: '发起投票', en: 'Start a vote' } },
  },
  {
    path: '/profile/voteDetail/:type/:id',
    name: 'profile-voteDetail',
    component: notBuilt,
    meta: { title: { zh: '投票详情', en: 'Vote' } },
  },
  {
    path: '/profile/externalaCtivity',
    name: 'profile-externalaCtivity',
    component: notBuilt,
    meta: { title: { zh: '外部活动', en: 'External activities' } },
  },
  ...jobsRouter,
  ...profileTrainRouter,
]
