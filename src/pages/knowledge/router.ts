/*
 * Gives the router the screens under `/knowledge` and `/apply`, and tells the type checker which
 * values each screen's name takes. The module declaration adds the names to the shared `Screens`
 * interface; the two arrays give each name its path, component and meta. `knowledgeRouter` holds
 * screens with full paths, `knowledgeTabs` those shown as tabs of the home page. A name must be
 * written alike in the interface and in its route, as nothing here ties the two together.
 */
import type { RouteRecordRaw } from 'vue-router'

declare module '@/commons/navigation/screens' {
  interface Screens {
    'apply-home': NoValues
    wares: NoValues
    'apply-detailPage': NoValues
    teacherWare: NoValues
    projectWare: NoValues
    teachersDetail: NoValues
    'home-knowledge': NoValues
    /**
     * Spelled letter for letter like the route's `name` below; change both together, or navigation
     * by name fails.
     */
    konwledge: NoValues
    /** `courseType`: an item of a library. */
    'knowledge-detail-index': { id: string; courseType?: boolean }
    'knowledge-url': NoValues
    'add-knowledge': NoValues
    'select-knowledge-category': NoValues
    'select-knowledge-tags': NoValues
    'select-knowledge-description': NoValues
    knowledgeCustomTag: NoValues
  }
}

export const knowledgeRouter: RouteRecordRaw[] = [
  {
    path: '/apply/wares',
    name: 'wares',
    // The import stands in a function, so a screen's code is loaded when it is first visited.
    component: () => import('./library/WaresList.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/apply/detailPage',
    name: 'apply-detailPage',
    component: () => import('./library/WaresText.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/apply/teacherWare',
    name: 'teacherWare',
    component: () => import('./library/TeacherWare.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/apply/projectWare',
    name: 'projectWare',
    component: () => import('./library/ProjectWare.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/apply/teachersDetail',
    name: 'teachersDetail',
    component: () => import('./library/TeachersDetail.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/knowledge',
    name: 'konwledge',
    component: () => import('./KnowledgeList.vue'),
    meta: { title: { zh: '知识', en: 'Knowledge' }, keepAlive: true },
  },
  {
    path: '/knowledge/detail/:id',
    name: 'knowledge-detail-index',
    // `/knowledge/detail/42` gives the screen `id` as the text `'42'`. Unlike the lists, this
    // route doesn't ask for `keepAlive`.
    component: () => import('./AppKnowledgeDetail.vue'),
    meta: { title: { zh: '知识', en: 'Knowledge' }, content: 'pdf' },
  },
  { path: '/knowledgeUrl', name: 'knowledge-url', component: () => import('./KnowledgeH5.vue') },
  {
    path: '/knowledge/add-knowledge',
    name: 'add-knowledge',
    component: () => import('./AddKnowledge.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/knowledge/select-knowledge-category',
    name: 'select-knowledge-category',
    component: () => import('./SelectCategory.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/knowledge/select-knowledge-tags',
    name: 'select-knowledge-tags',
    component: () => import('./SelectTags.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/knowledge/select-knowledge-description',
    name: 'select-knowledge-description',
    component: () => import('./KnowledgeDescription.vue'),
    meta: { keepAlive: true },
  },
  {
    path: '/knowledge/knowledge-custom-tag',
    name: 'knowledgeCustomTag',
    component: () => import('./KnowledgeCustomTag.vue'),
    meta: { keepAlive: true },
  },
]

/** Its screens as tabs of the home page. */
export const knowledgeTabs: RouteRecordRaw[] = [
  {
    path: '/apply/index',
    name: 'apply-home',
    component: () => import('./library/ApplyHome.vue'),
    meta: { title: { zh: '应用', en: 'Apps' }, keepAlive: true },
  },
  {
    path: 'knowledge',
    name: 'home-knowledge',
    // Without a leading slash the path continues the parent route's. The component also serves
    // `/knowledge`, but the name must differ, since vue-router keeps one record for each name.
    component: () => import('./KnowledgeList.vue'),
    meta: { title: { zh: '知识', en: 'Knowledge' }, keepAlive: true },
  },
]
