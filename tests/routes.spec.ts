/*
 * Drives the app's own router from inside the page, reached through the property that Vue sets on
 * its root element.
 */
import type { App } from 'vue'
import type { Router } from 'vue-router'
import { expect, hold, openHome, test } from './learner'

test('every screen opens, whatever its address holds', async ({ page }) => {
  test.slow()
  const faults: string[] = []
  // Faults that Vue catches arrive here too: the handler below turns them into unhandled
  // rejections.
  page.on('pageerror', (error) => faults.push(`${page.url()}: ${error}`))
  await openHome(page)

  const opened = await page.evaluate(async () => {
    const { __vue_app__: app } = document.querySelector('#app') as unknown as { __vue_app__: App }
    const router = app.config.globalProperties.$router as Router
    // The app logs what goes wrong inside a screen; here it counts.
    app.config.errorHandler = (error) => void Promise.reject(error)
    // The first screen beyond the home page brings those of all subjects.
    await router.push('/study/course/index')
    // Read after the first push, which brings in most routes.
    const screens = router.getRoutes().filter(({ name }) => name)
    for (const { path } of screens) {
      // Fills each parameter, optional or not: /a/:id/:tab? becomes /a/1/1.
      await router.push(path.replace(/:\w+\??/g, '1'))
      await new Promise((painted) => requestAnimationFrame(() => setTimeout(painted)))
    }
    return screens.length
  })
  // Without this, a walk over hardly any screens would pass as faultless.
  expect(opened).toBeGreaterThan(250)
  expect(faults).toEqual([])
})

test('back is the last word, also while the screens of all subjects are still to come', async ({ page }) => {
  const screens = await hold(page, /assets\/routes-/)
  await openHome(page)
  // Not awaited yet: it resolves only when the held navigation ends, after the release below.
  const isCalledOff = page.evaluate(() => {
    const { __vue_app__: app } = document.querySelector('#app') as unknown as { __vue_app__: App }
    const router = app.config.globalProperties.$router as Router
    location.hash = '#/study/course/index'
    return new Promise<boolean>((resolve) =>
      router.afterEach(({ path }, _from, failure) => {
        // The router passes a failure when a navigation was cancelled, and none when it went
        // through.
        if (path === '/study/course/index') resolve(!!failure)
      }),
    )
  })
  await screens.isAsked
  await page.goBack()
  await expect(page).toHaveURL(/#\/home$/)
  screens.release()
  expect(await isCalledOff).toBe(true)
  await expect(page).toHaveURL(/#\/home$/)
})
