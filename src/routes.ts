import { createRouter, type RouteRecordRaw } from 'vue-router'
import { ownHistory } from './commons/navigation/history'
import { connectRouter, screenProps } from './commons/navigation/screens'
import { accountRouter } from './pages/account/router'
import { homeRouter } from './pages/home/router'

export const router = createRouter({
  history: ownHistory(),
  routes: [
    { path: '/', redirect: '/home', meta: { auth: false } },
    ...[...accountRouter, ...homeRouter].map(withValues),
    { path: '/:unknown(.*)*', component: () => import('./components/page/NotFound.vue') },
  ],
})

/** Nobody who signs in or looks at the home page waits for the tables of all other subjects. */
async function addSubjects(): Promise<void> {
  const { homeTabs, subjectRoutes } = await import('./subjectRoutes')
  for (const tab of homeTabs) router.addRoute('home', withValues(tab))
  for (const record of subjectRoutes) router.addRoute(withValues(record))
}

connectRouter(router, addSubjects)

/** Every screen gets the values it was opened with as its props. */
function withValues(record: RouteRecordRaw): RouteRecordRaw {
  return {
    ...record,
    props: screenProps,
    ...(record.children && { children: record.children.map(withValues) }),
  } as RouteRecordRaw
}
