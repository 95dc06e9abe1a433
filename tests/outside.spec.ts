import { expect, openHome, studiedSeconds, test } from './learner'

test('a course on another site is studied over the app, its time counts once, and Back closes it, as it hears', async ({
  page,
  learner,
}) => {
  await page.clock.install()
  await openHome(page)
  await page.getByRole('navigation', { name: '主导航' }).getByRole('button', { name: '课程' }).click()
  await page.getByRole('button', { name: /合作院校公开课/ }).click()
  const lecture = page.getByRole('dialog', { name: '外部课程' })
  const title = lecture.frameLocator('iframe').getByRole('heading').first()
  await expect(title).toBeVisible()
  await title.evaluate(() =>
    window.addEventListener('message', ({ data }: MessageEvent<{ data: { msg: string } }>) =>
      console.log(`The app says: ${data.data.msg}`),
    ),
  )
  await page.clock.runFor(40_000)
  const farewell = page.waitForEvent('console', (line) => line.text() === 'The app says: close')
  await page.goBack()
  await expect(lecture).toBeHidden()
  await farewell
  await expect(page).toHaveURL(/home\/course/)
  const seconds = (): Promise<number> => studiedSeconds(page, learner, 'partner-lecture-1-1')
  await expect.poll(seconds).toBeGreaterThanOrEqual(40)
  expect(await seconds()).toBeLessThan(80)
})
