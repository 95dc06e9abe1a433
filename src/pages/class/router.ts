/*
 * Connects the screens of the class area to their addresses, in two halves that must agree. The
 * Screens interface says which values a screen needs when it is opened by name, and classRouter
 * gives the same name a path, a component and its meta. A parameter in a path needs a value of the
 * same name in Screens; values beyond those have no place in the address. Some components serve
 * two routes, one for learners and one wrapped in forVisitors, so a change to such a component
 * affects both.
 */
import type { RouteRecordRaw } from 'vue-router'
import type { LeaveRequest } from '@/api/class/sessions'
import type { SignUp, Trainee } from '@/api/class/teaching'
import { forVisitors } from './audience'

/**
 * Merges these entries into the Screens interface of the navigation module, so that openScreen can
 * be called with their names and values. The keys have to equal the route names below letter by
 * letter, as in 'profile-sign-Detail'; nothing here compares the two lists.
 */
declare module '@/commons/navigation/screens' {
  interface Screens {
    'profile-list': { id: string }
    'profile-initiateVote': { type: string; id: string }
    'profile-voteDetail': { type: string; id: string }
    'profile-enlists': { classId: string }
    'profile-enlistInfo': { signUp: SignUp }
    'profile-trainees': { classId: string; status: string }
    'profile-trainees-phonebook': { classId: string; status: string }
    'profile-trainees-group': { classId: string; status: string }
    'profile-trainees-report': { classId: string; status: string }
    'profile-trainees-groupList': { id: string; title: string; classId: string }
    'profile-trainees-detail': { trainee: Trainee }
    'profile-sign': { classId: string }
    'profile-sign-Detail': { id: string; classId: string }
    'profile-sign-Report': { classId: string }
    'profile-train-leave': { id: string }
    'profile-train-leaveUpdate': { id: string; request: LeaveRequest; session: string; signId: string }
    signup: { id: string }
    classDetails: { id: string }
    todo: { id: string }
    info: { id: string }
    calendar: { id: string }
    sign: { id: string }
    progress: { id: string }
    classFile: { id: string }
    classBook: { id: string }
    /**
     * start and end fill the path and are therefore strings: askLeave in openLeave.ts turns its
     * milliseconds into text first. sessionEnd and isAgain are not in the path, so they can keep
     * their own types and be left out. The class and the session travel in the query.
     */
    askLeave: { start: string; end: string; sessionEnd?: number; isAgain?: boolean }
    /**
     * The path names the session alone. showLeave adds the times, the id of the record and whether
     * the class is closed as query values.
     */
    signState: { signId: string }
    report: { id: string }
    reportAdd: { id: string }
    classDiscuss: { id: string }
    /**
     * Both values are segments of the path, so an empty rankingRule would leave an address that
     * doesn't match the route.
     */
    rankinglist: { id: string; rankingRule: string }
    classAlbum: { id: string }
    /**
     * The path has no parameter either, so it doesn't say which photo is meant.
     */
    classPhoto: NoValues
    classList: { id: string }
    classVoteDetail: { type: string; id: string }
    /**
     * Shows the same component as classDetails, but its path also carries the organisation and a
     * token, because it is opened from outside.
     */
    outClassDetails: { orgId: string; id: string; token: string }
    /**
     * The id is called resourceId here, while the signup route calls it id. SignUp.vue serves both
     * routes and has to cope with either name.
     */
    outSign: { orgId: string; resourceId: string; token: string }
    /**
     * Unlike the two entries above, the visitor screens for tasks, timetable and information have
     * no organisation or token in their paths. Whatever they need of these must be known before
     * they open.
     */
    outTodo: { id: string }
    outCalendar: { id: string }
    outInfo: { id: string }
    /**
     * The four project screens take no values, and their paths under /apply have no parameters.
     */
    projectDetail: NoValues
    alumniBook: NoValues
    classData: NoValues
    trainClassNews: NoValues
  }
}

/**
 * vue-router ranks paths by how specific they are, so the order of this list doesn't decide which
 * one matches. Names must be unique, since a second route with the same name would replace the
 * first.
 */
export const classRouter: RouteRecordRaw[] = [
  {
    path: '/profile/list/:id',
    name: 'profile-list',
    // The import runs when the route is first visited, so the page's code is loaded then and not
    // at the start. If loading fails, the navigation fails too.
    component: () => import('./votes/VotelistTeach.vue'),
    meta: { title: { zh: '投票列表', en: 'Votes' }, keepAlive: true },
  },
  {
    path: '/profile/initiateVote/:type/:id',
    name: 'profile-initiateVote',
    component: () => import('./votes/InitiateVoteTeach.vue'),
    meta: { title: { zh: '发起投票', en: 'Start a vote' } },
  },
  {
    path: '/profile/voteDetail/:type/:id',
    name: 'profile-voteDetail',
    component: () => import('./votes/VoteDetailTeach.vue'),
    meta: { title: { zh: '投票详情', en: 'Vote' } },
  },
  {
    path: '/profile/train/enlists/:classId',
    name: 'profile-enlists',
    component: () => import('./desk/TrainList.vue'),
    meta: { title: { zh: '报名情况', en: 'Applications' }, keepAlive: true },
  },
  {
    path: '/profile/train/enlistInfo',
    name: 'profile-enlistInfo',
    // The path is fixed, so the address is the same for every application; the signUp value tells
    // which one to show.
    component: () => import('./desk/TrainListInfo.vue'),
    meta: { title: { zh: '详情', en: 'Details' }, keepAlive: true },
  },
  {
    path: '/profile/train/trainees/:classId/:status',
    name: 'profile-trainees',
    component: () => import('./desk/ProfileTrainees.vue'),
    meta: { title: { zh: '学员管理', en: 'Trainees' }, keepAlive: true },
    children: [
      {
        path: 'phonebook',
        name: 'profile-trainees-phonebook',
        // A child path without a leading slash is appended to the parent's, for example
        // /profile/train/trainees/7/1/phonebook, so the children need classId and status as well.
        // In route.meta the parent's values are merged with the child's: the child's title wins,
        // and keepAlive is inherited. No child has an empty path, so the parent's address alone
        // selects none of them.
        component: () => import('./desk/ProfilePhonebook.vue'),
        meta: { title: { zh: '学员通讯录', en: 'Phone book' } },
      },
      {
        path: 'group',
        name: 'profile-trainees-group',
        component: () => import('./desk/ProfileTrainGroup.vue'),
        meta: { title: { zh: '分组管理', en: 'Groups' } },
      },
      {
        path: 'report',
        name: 'profile-trainees-report',
        component: () => import('./desk/ProfileReport.vue'),
        meta: { title: { zh: '提报明细', en: 'Nominations' } },
      },
    ],
  },
  {
    path: '/profile/train/groupList/:id/:title/:classId',
    name: 'profile-trainees-groupList',
    // There is no meta title, as the heading is itself part of the path. An empty title wouldn't
    // match the route, because a parameter needs at least one character.
    component: () => import('./desk/ProfileGroupList.vue'),
  },
  {
    path: '/profile/train/traineesDetail',
    name: 'profile-trainees-detail',
    component: () => import('./desk/ProfileTraineesDetail.vue'),
    meta: { title: { zh: '成员信息', en: 'Member' }, keepAlive: true },
  },
  {
    path: '/profile/train/sign/:classId',
    name: 'profile-sign',
    component: () => import('./desk/ProfileTrainSign.vue'),
    meta: { title: { zh: '考勤管理', en: 'Attendance' }, keepAlive: true },
  },
  {
    path: '/profile/train/signDetail/:id/:classId',
    name: 'profile-sign-Detail',
    component: () => import('./desk/ProfileSignDetail.vue'),
    meta: { title: { zh: '签到名称', en: 'Attendance' }, keepAlive: true },
  },
  {
    path: '/profile/train/signReport/:classId',
    name: 'profile-sign-Report',
    component: () => import('./desk/ProfileSignReport.vue'),
    meta: { title: { zh: '签到名称', en: 'Attendance' }, keepAlive: true },
  },
  {
    path: '/profile/train/leave/:id',
    name: 'profile-train-leave',
    component: () => import('./desk/ProfileLeave.vue'),
    meta: { title: { zh: '待审核名单', en: 'Waiting for review' } },
  },
  {
    path: '/profile/train/leaveUpdate/:id',
    name: 'profile-train-leaveUpdate',
    // The path holds just the id; request, session and signId from the Screens entry are not part
    // of the address.
    component: () => import('./desk/ProfileLeaveUpdate.vue'),
    meta: { title: { zh: '请假审批', en: 'Leave request' }, keepAlive: true },
  },
  {
    path: '/class/signup/:id',
    name: 'signup',
    component: () => import('./SignUp.vue'),
    meta: { title: { zh: '班级报名', en: 'Apply for a class' } },
  },
  {
    path: '/classdetails/:id',
    name: 'classDetails',
    component: () => import('./TrainClassClassDetails.vue'),
    meta: { title: { zh: '班级详情', en: 'Class' }, keepAlive: true },
  },
  {
    path: '/class/todo/:id',
    name: 'todo',
    component: () => import('./ClassTodoList.vue'),
    meta: { title: { zh: '任务清单', en: 'Tasks' }, keepAlive: true },
  },
  {
    path: '/class/info/:id',
    name: 'info',
    component: () => import('./ClassInformation.vue'),
    meta: { title: { zh: '班级信息', en: 'Class information' } },
  },
  {
    path: '/class/calendar/:id',
    name: 'calendar',
    component: () => import('./CalendarClass.vue'),
    meta: { title: { zh: '课程表', en: 'Timetable' }, keepAlive: true },
  },
  {
    path: '/class/sign/:id',
    name: 'sign',
    component: () => import('./ClassSign.vue'),
    meta: { title: { zh: '签到', en: 'Sign in' } },
  },
  {
    path: '/class/progress/:id',
    name: 'progress',
    component: () => import('./ClassProgress.vue'),
    meta: { title: { zh: '学习进度', en: 'Progress' } },
  },
  {
    path: '/class/file/:id',
    name: 'classFile',
    component: () => import('./ClassFiles.vue'),
    meta: { title: { zh: '班级资料', en: 'Class files' } },
  },
  {
    path: '/class/classBook/:id',
    name: 'classBook',
    component: () => import('./ClassBook.vue'),
    meta: { title: { zh: '同学录', en: 'Classmates' } },
  },
  {
    path: '/class/askLeave/:start/:end',
    name: 'askLeave',
    component: () => import('./AskLeave.vue'),
    meta: { title: { zh: '请假条', en: 'Ask for leave' } },
  },
  { path: '/class/signState/:signId', name: 'signState', component: () => import('./AskLeaveState.vue') },
  {
    path: '/class/report/:id',
    name: 'report',
    component: () => import('./ClassNomination.vue'),
    meta: { title: { zh: '提报详情', en: 'Nomination' } },
  },
  {
    path: '/class/reportAdd/:id',
    name: 'reportAdd',
    component: () => import('./NominateMembers.vue'),
    meta: { title: { zh: '添加提报人员', en: 'Add people' } },
  },
  {
    path: '/class/discuss/:id',
    name: 'classDiscuss',
    component: () => import('./TrainClassClassDiscuss.vue'),
    meta: { title: { zh: '班级讨论', en: 'Class discussion' } },
  },
  {
    path: '/class/rankinglist/:id/:rankingRule',
    name: 'rankinglist',
    component: () => import('./ProfileTrainRankingList.vue'),
    meta: { title: { zh: '排行榜', en: 'Rankings' } },
  },
  {
    path: '/class/classAlbum/:id',
    name: 'classAlbum',
    component: () => import('./ClassAlbum.vue'),
    meta: { title: { zh: '班级相册', en: 'Class album' }, keepAlive: true },
  },
  {
    path: '/classPhoto',
    name: 'classPhoto',
    component: () => import('./ClassPhoto.vue'),
    meta: { title: { zh: '相册预览', en: 'Photo' } },
  },
  {
    path: '/class/list/:id',
    name: 'classList',
    component: () => import('./votes/VotelistClass.vue'),
    meta: { title: { zh: '投票列表', en: 'Votes' } },
  },
  {
    path: '/class/voteDetail/:type/:id',
    name: 'classVoteDetail',
    component: () => import('./votes/VoteDetaiClass.vue'),
    meta: { title: { zh: '投票详情', en: 'Vote' } },
  },
  {
    path: '/train-new/class/outDetail/:orgId/:id/:token',
    name: 'outClassDetails',
    component: forVisitors(() => import('./TrainClassClassDetails.vue')),
    meta: { title: { zh: '班级详情', en: 'Class' }, keepAlive: true },
  },
  {
    path: '/train-new/class/outSign/:orgId/:resourceId/:token',
    name: 'outSign',
    component: forVisitors(() => import('./SignUp.vue')),
    meta: { title: { zh: '班级报名', en: 'Apply for a class' } },
  },
  {
    path: '/class/outTodo/:id',
    name: 'outTodo',
    component: forVisitors(() => import('./ClassTodoList.vue')),
    meta: { title: { zh: '任务清单', en: 'Tasks' }, keepAlive: true },
  },
  {
    path: '/class/outCalendar/:id',
    name: 'outCalendar',
    component: forVisitors(() => import('./CalendarClass.vue')),
    meta: { title: { zh: '课程表', en: 'Timetable' }, keepAlive: true },
  },
  {
    path: '/class/outInfo/:id',
    name: 'outInfo',
    component: forVisitors(() => import('./ClassInformation.vue')),
    meta: { title: { zh: '班级信息', en: 'Class information' } },
  },
  {
    path: '/apply/projectDetail',
    name: 'projectDetail',
    // Has keepAlive but no title in its meta, so code that reads meta.title must expect undefined
    // here.
    component: () => import('./project/ProjectDetail.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/apply/trainClassNews',
    name: 'trainClassNews',
    component: () => import('./project/ProjectInformation.vue'),
    meta: { title: { zh: '班级信息', en: 'Class information' }, keepAlive: true },
  },
  {
    path: '/apply/classData',
    name: 'classData',
    component: () => import('./project/ProjectFiles.vue'),
    meta: { title: { zh: '班级资料', en: 'Class files' }, keepAlive: true },
  },
  {
    path: '/apply/alumniBook',
    name: 'alumniBook',
    component: () => import('./project/AlumniBook.vue'),
    meta: { title: { zh: '同学录', en: 'Classmates' }, keepAlive: true },
  },
]
