/*
 * Declares the screens of the community twice over: for the compiler, as the values that each one
 * takes, and for the router, as paths with the components behind them. The two halves meet in the
 * route name, which is also the key in Screens. Nothing here makes the compiler compare them, so a
 * renamed screen or parameter has to be changed in both. The components are imported on demand,
 * and a second, much shorter list offers the start screen as a tab.
 */
import type { RouteRecordRaw } from 'vue-router'
import type { SubscriptionNote } from '@/api/community/experts'
import type { SharedPost } from '@/components/share/shareTargets'

/**
 * Merges these keys into the interface that the navigation declares; other modules can add their
 * own in the same way.
 */
declare module '@/commons/navigation/screens' {
  interface Screens {
    ask: NoValues
    topicSquare: { pushType: string }
    topicDetails: { id: string }
    putQuestion: { handleFlag: string; typeFlag: string }
    /** `id`: of the post or discussion that is edited. `isVideoShoot`: begins with a film. */
    writeArticl: {
      /**
       * The two flags are part of the path. The optional values below are not, so the address
       * alone doesn't bring them back.
       */
      handleFlag: string
      typeFlag: string
      shared?: SharedPost
      id?: string
      isVideoShoot?: boolean
    }
    share: { handleFlag: string; id: string; type: string }
    /** `draftId`: of the post whose topics are chosen. */
    tabelManage: { draftId?: string }
    /**
     * As with tabelManage, draftId has no place in the path.
     */
    customTag: { draftId?: string }
    /** "tag": chooses topics of a post; "topic": opens them. */
    tagSearch: { searchType: string; draftId?: string }
    expertDetails: { id: string }
    qDetails: { id: string; type: string }
    sendMessage: { id: string; type: string; from: string }
    dDetails: { id: string; type: string }
    /**
     * The name is not in the path and may be missing, so the screen has to manage with id and
     * type.
     */
    AskFiler: { id: string; type: string; name?: string }
    reward: NoValues
    /** The note, where it was read already. */
    subscribeSummary: { known?: SubscriptionNote }
    'home-ask': NoValues
    'profile-expert': NoValues
    'profile-tags': NoValues
    /**
     * Written without the hyphen of its neighbours; the route name below has to match it exactly.
     */
    profileTagsSearch: NoValues
    'profile-ask': NoValues
    'profile-myAskContent': NoValues
    'profile-myAskExpert': NoValues
    'profile-myAskQuestion': NoValues
    'profile-myAskArticle': NoValues
    'profile-myAskAnswer': NoValues
    'profile-myManagement': NoValues
    'profile-reportAudit': { id: string; type: string; auditStatus: string }
    'profile-mySubscribe': NoValues
  }
}

/**
 * No two of these patterns match the same address, so their order decides nothing. The router
 * hands meta on without acting on it: title, keepAlive and content mean only what the rest of the
 * app makes of them.
 */
export const communityRouter: RouteRecordRaw[] = [
  {
    path: '/ask',
    name: 'ask',
    // The import runs when the route is first visited, so the screen doesn't burden the start of
    // the app.
    component: () => import('./AskIndex.vue'),
    meta: { title: { zh: 'Murmel', en: 'Murmelly' }, keepAlive: true },
  },
  {
    path: '/topicSquare/:pushType',
    name: 'topicSquare',
    component: () => import('./AskTopicSquare.vue'),
    meta: { title: { zh: '话题广场', en: 'Topics' }, keepAlive: true },
  },
  {
    path: '/topicDetails/:id',
    name: 'topicDetails',
    component: () => import('./AskTopicDetails.vue'),
    meta: { title: { zh: '话题详情', en: 'Topic' }, keepAlive: true },
  },
  {
    path: '/putQuestion/:handleFlag/:typeFlag',
    name: 'putQuestion',
    // The same component as for writeArticl: a change to it touches both routes, and only the
    // route tells it which one was opened.
    component: () => import('./AskWriteArticl.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/writeArticl/:handleFlag/:typeFlag',
    name: 'writeArticl',
    component: () => import('./AskWriteArticl.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/share/:handleFlag/:id/:type',
    name: 'share',
    // All three parameters are required. An address with only two of them doesn't match this
    // route.
    component: () => import('./AskShareEdit.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/tabelManage',
    name: 'tabelManage',
    component: () => import('./AskTabelManage.vue'),
    meta: { title: { zh: '选择标签', en: 'Tags' } },
  },
  { path: '/customTag', name: 'customTag', component: () => import('./AskAddTags.vue') },
  {
    path: '/tagSearch/:searchType',
    name: 'tagSearch',
    component: () => import('./AskTagSearch.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/expertDetails/:id',
    name: 'expertDetails',
    component: () => import('./AskExpertDetails.vue'),
    meta: { title: { zh: '专家详情', en: 'Expert' }, keepAlive: true },
  },
  {
    path: '/qDetails/:id/:type',
    name: 'qDetails',
    // shareMessageOf writes this path by hand into the links that other apps get. For id 12 and
    // type 3 it is /qDetails/12/3, so a change of the path or of the order of its parameters has
    // to be made there, too, and breaks links already sent.
    component: () => import('./AskQDetails.vue'),
    meta: { title: { zh: '问题详情', en: 'Question' }, keepAlive: true },
  },
  {
    path: '/sendMessage/:id/:type/:from',
    name: 'sendMessage',
    // None of the three values may be empty: the router refuses to build a path with a required
    // parameter missing.
    component: () => import('./AskSendMessage.vue'),
  },
  {
    path: '/dDetails/:id/:type',
    name: 'dDetails',
    component: () => import('./AskDDetails.vue'),
    meta: { title: { zh: '讨论详情', en: 'Discussion' }, keepAlive: true },
  },
  {
    path: '/askfiler/:id/:type',
    name: 'AskFiler',
    // The path is in small letters, the name is not. Whoever navigates by name has to write
    // AskFiler.
    component: () => import('./AskShowFiler.vue'),
    meta: { content: 'pdf' },
  },
  { path: '/reward', name: 'reward', component: () => import('./RewardDetails.vue') },
  {
    path: '/subscribeSummary',
    name: 'subscribeSummary',
    // The path has no parameter for the note: opened by its address alone, the screen starts
    // without a known one.
    component: () => import('./SubscribeSummary.vue'),
    meta: { title: { zh: '订阅须知', en: 'About subscriptions' } },
  },
  {
    path: '/profile/expert',
    name: 'profile-expert',
    component: () => import('./ProfileMyExpert.vue'),
    meta: { title: { zh: '我是专家', en: 'Expert pages' }, keepAlive: true },
  },
  {
    path: '/profile/tags',
    name: 'profile-tags',
    component: () => import('./ProfileExpertTags.vue'),
    meta: { title: { zh: '选择话题', en: 'Choose topics' } },
  },
  {
    path: '/profile/tagsSearch',
    name: 'profileTagsSearch',
    // Not swallowed by /profile/tags, since a path has to match as a whole.
    component: () => import('./ProfileMyExpertTagsSearch.vue'),
  },
  {
    path: '/profile/myAsk',
    name: 'profile-ask',
    component: () => import('./ProfileMyAsk.vue'),
    meta: { title: { zh: '我的Murmel', en: 'My Murmelly' }, keepAlive: true },
  },
  {
    path: '/profile/myAskContent',
    name: 'profile-myAskContent',
    component: () => import('./ProfileMyAskContent.vue'),
    meta: { title: { zh: '我关注的内容', en: 'Content I follow' }, keepAlive: true },
  },
  {
    path: '/profile/myAskExpert',
    name: 'profile-myAskExpert',
    component: () => import('./ProfileMyAskExpert.vue'),
    meta: { title: { zh: '我关注的专家', en: 'Experts I follow' } },
  },
  {
    path: '/profile/myAskQuestion',
    name: 'profile-myAskQuestion',
    component: () => import('./ProfileMyAskQuestion.vue'),
    meta: { title: { zh: '我的提问', en: 'My questions' }, keepAlive: true },
  },
  {
    path: '/profile/myAskArticle',
    name: 'profile-myAskArticle',
    component: () => import('./ProfileMyAskArticle.vue'),
    meta: { title: { zh: '我的文章', en: 'My articles' }, keepAlive: true },
  },
  {
    path: '/profile/myAskAnswer',
    name: 'profile-myAskAnswer',
    component: () => import('./ProfileMyAskAnswer.vue'),
    meta: { title: { zh: '我的回答', en: 'My answers' }, keepAlive: true },
  },
  {
    path: '/profile/myManagement',
    name: 'profile-myManagement',
    component: () => import('./ProfileMyManagement.vue'),
    meta: { title: { zh: '我的管理', en: 'Management' }, keepAlive: true },
  },
  {
    path: '/profile/reportAudit/:id/:type/:auditStatus',
    name: 'profile-reportAudit',
    // Parameters come out of the path as text. An auditStatus of "0" is therefore truthy, and has
    // to be compared as text or turned into a number first.
    component: () => import('./ProfileReportAudit.vue'),
    meta: { title: { zh: '举报审核', en: 'Report review' } },
  },
  {
    path: '/profile/mySubscribe',
    name: 'profile-mySubscribe',
    component: () => import('./ProfileMySubscribe.vue'),
    meta: { title: { zh: '我的订阅', en: 'My subscriptions' }, keepAlive: true },
  },
]

/** Its screens as tabs of the home page. */
export const communityTabs: RouteRecordRaw[] = [
  {
    path: 'ask',
    name: 'home-ask',
    // The path has no leading slash, so it is taken relative to the parent route under which these
    // tabs are placed. The component is the one of /ask, but the name has to differ, as the router
    // keeps only one route for each name.
    component: () => import('./AskIndex.vue'),
    meta: { title: { zh: 'Murmel', en: 'Murmelly' }, keepAlive: true },
  },
]
