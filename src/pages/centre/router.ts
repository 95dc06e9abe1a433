/*
 * Declares the screens of the personal centre twice over: for the compiler, as names with the
 * values they need, and for Vue Router, as records with a path, a component and meta. Code such as
 * openEntry opens a screen by its name and hands over the values, which fill the segments of the
 * path. The components are loaded by import() when their route is first visited. centreRouter
 * holds records with full paths, while centreTabs is made to be nested under the home page.
 */
import type { RouteRecordRaw } from 'vue-router'

/**
 * Adds to the interface of the navigation module, so that these names and their values are known
 * wherever it is imported. Each key is the name of a record below, but the compiler doesn't
 * compare the two: whoever renames a screen has to do it in both places.
 */
declare module '@/commons/navigation/screens' {
  interface Screens {
    profile: NoValues
    management: NoValues
    profileJobs: NoValues
    profileJob: NoValues
    /**
     * Optional, and the path "/profile/jobs/progress" has no segment for it, unlike the id of
     * profileManual, without which no address can be built.
     */
    profileProgress: { positionId?: string }
    profileManual: { id: string }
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
    'profile-lecturer': NoValues
    'profile-lecturerEdit': { id: string }
    'profile-mySubordinate': { routeTitle?: string }
    'profile-mySubordinate-detail': NoValues
    'profile-train': NoValues
    'profile-myApproval': NoValues
    'profile-myApproval-detail': { id: string }
    'profile-approval-list': NoValues
    language: NoValues
  }
}

/**
 * Vue Router only carries meta along and does nothing with it by itself; keepAlive and the titles
 * take effect through whatever reads them.
 */
export const centreRouter: RouteRecordRaw[] = [
  {
    path: '/profile/jobs',
    name: 'profileJobs',
    redirect: { name: 'profileJob' },
    // The frame around the two children, which needs a RouterView to show them. "/profile/jobs"
    // alone never stays open: the redirect leads on to "/profile/jobs/job". The children's paths
    // have no leading slash and are therefore added to this one.
    component: () => import('./ProfieGangweiBox.vue'),
    meta: { keepAlive: true },
    children: [
      {
        path: 'job',
        name: 'profileJob',
        // The children carry a titleKey, 0 and 1, where the other screens have their title in both
        // languages.
        component: () => import('./ProfileJobsJob.vue'),
        meta: { keepAlive: true, titleKey: 0 },
      },
      {
        path: 'progress',
        name: 'profileProgress',
        component: () => import('./ProfileJobsProgress.vue'),
        meta: { keepAlive: true, titleKey: 1 },
      },
    ],
  },
  {
    path: '/profile/manual/:id',
    name: 'profileManual',
    component: () => import('./ProfileJobsManual.vue'),
    meta: { title: { zh: '岗位说明书', en: 'Position manual' }, content: 'pdf' },
  },
  {
    path: '/profile/setting',
    name: 'profile-setting',
    component: () => import('./ProfileSettingIndex.vue'),
    meta: { title: { zh: '设置', en: 'Settings' } },
  },
  {
    path: '/profile/setting/modifyPwd/:step',
    name: 'setting-modify-password',
    // Each step has an address of its own but shares this component, so going from one step to the
    // next changes only the parameter.
    component: () => import('./ProfileSettingModifyPassword.vue'),
    meta: { title: { zh: '修改密码', en: 'Change password' } },
  },
  {
    path: '/profile/setting/about',
    name: 'setting-about',
    component: () => import('./ProfileSettingAbout.vue'),
    meta: { title: { zh: '关于我们', en: 'About us' } },
  },
  {
    path: '/profile/setting/documentPreview',
    name: 'document-preview',
    component: () => import('./DocumentPreview.vue'),
    meta: { title: { zh: '文档预览模式', en: 'Document preview mode' } },
  },
  {
    path: '/profile/learnTime',
    name: 'profile-learnTime',
    // openEntry comes here by name for the entry "10", whatever url that entry has, and only while
    // there is a connection.
    component: () => import('./ProfileLearnTime.vue'),
    meta: { title: { zh: '学习时长', en: 'Study time' }, keepAlive: true },
  },
  {
    path: '/profile/myCollection/:id',
    name: 'profile-myCollection',
    // The path doesn't match without an id. That is why openEntry doesn't follow the url of the
    // entry "3-3" but opens this name with the id of the current user.
    component: () => import('./ProfileMyCollection.vue'),
    meta: { title: { zh: '我的收藏', en: 'Saved' }, keepAlive: true },
  },
  {
    path: '/profile/center/:id',
    name: 'profile-center',
    component: () => import('./ProfileCenter.vue'),
    meta: { title: { zh: '个人信息', en: 'Personal information' } },
  },
  {
    path: '/profile/center/:id/phoneInput',
    name: 'profile-center-phone-input',
    // This and the next three stand beside profile-center, not among its children, so they take
    // its place on the screen instead of appearing inside it. A parameter such as :id ends at the
    // next slash, hence "/profile/center/7/phoneInput" can't be mistaken for "/profile/center/7".
    component: () => import('./ProfilePhoneInput.vue'),
    meta: { title: { zh: '添加号码', en: 'Add number' } },
  },
  {
    path: '/profile/center/:id/phoneValidate',
    name: 'profile-center-phone-validate',
    component: () => import('./ProfileValidate.vue'),
    meta: { title: { zh: '手机设置', en: 'Phone number' } },
  },
  {
    path: '/profile/center/:id/changeEmail',
    name: 'profile-center-changeEmail',
    component: () => import('./ProfileChangeEmail.vue'),
    meta: { title: { zh: '修改邮箱', en: 'Change e-mail' } },
  },
  {
    path: '/profile/center/:id/changeSummary',
    name: 'profile-center-changeSummary',
    component: () => import('./ProfileSummary.vue'),
    meta: { title: { zh: '学习宣言', en: 'Study motto' } },
  },
  {
    path: '/profile/lecturer',
    name: 'profile-lecturer',
    component: () => import('./ProfileLecturerMyLecturer.vue'),
    meta: { title: { zh: '我是讲师', en: 'Lecturer' }, keepAlive: true },
  },
  {
    path: '/profile/lecturerEdit/:id',
    name: 'profile-lecturerEdit',
    component: () => import('./ProfileLecturerMyLecturerEdit.vue'),
    meta: { title: { zh: '编辑简介', en: 'Edit introduction' } },
  },
  {
    path: '/profile/mySubordinate',
    name: 'profile-mySubordinate',
    component: () => import('./SubordinateIndex.vue'),
    meta: { title: { zh: '我的下属', en: 'My team' }, keepAlive: true },
  },
  {
    path: '/profile/subordinate/detail',
    name: 'profile-mySubordinate-detail',
    // Unlike the details of an approval, this address names nobody: there is no id in its path or
    // among its values in Screens.
    component: () => import('./SubordinateDetail.vue'),
    meta: { title: { zh: '下属主页', en: 'Team member' }, keepAlive: true },
  },
  {
    path: '/profile/train',
    name: 'profile-train',
    component: () => import('./ProfileTrainList.vue'),
    meta: { title: { zh: '我是班主任', en: 'Head teacher' }, keepAlive: true },
  },
  {
    path: '/profile/myApproval',
    name: 'profile-myApproval',
    component: () => import('./ProfileMyApproval.vue'),
    meta: { title: { zh: '我的审批', en: 'My approvals' }, keepAlive: true },
  },
  {
    path: '/profile/myApproval/detail/:id',
    name: 'profile-myApproval-detail',
    // Going from one request to another matches the same record, which alone gives Vue no reason
    // to create the component anew.
    component: () => import('./ProfileMyApprovalDetail.vue'),
    meta: { title: { zh: '审批详情', en: 'Approval' }, keepAlive: true },
  },
  {
    path: '/profile/approvalList',
    name: 'profile-approval-list',
    component: () => import('./ProfileApprovalList.vue'),
    meta: { title: { zh: '全部审批人', en: 'All approvers' }, keepAlive: true },
  },
  {
    path: '/profile/language',
    name: 'language',
    component: () => import('./ProfileSettingLanguage.vue'),
    meta: { title: { zh: '语言', en: 'Language' } },
  },
]

/** Its screens as tabs of the home page. */
export const centreTabs: RouteRecordRaw[] = [
  {
    path: 'profile',
    name: 'profile',
    // Without a leading slash the path continues that of the parent record, so this one can't
    // stand at the top level.
    component: () => import('./ProfileMain.vue'),
    meta: { title: { zh: '个人中心', en: 'Me' }, keepAlive: true },
  },
  {
    path: '/management',
    name: 'management',
    // The leading slash keeps the address at "/management" even when the record is nested, while
    // the component still appears inside the parent's.
    component: () => import('./ManagementPage.vue'),
    meta: { title: { zh: '管理主页', en: 'Management' }, keepAlive: true, hasOwnHeader: true },
  },
]
