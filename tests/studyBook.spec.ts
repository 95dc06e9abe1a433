/*
 * Checks e-books on a phone: the first tap asks before the download, later ones open the kept book
 * at once, and a lost file brings the question back. On the way, the study time is compared with a
 * clock that the test moves by hand.
 */
import { expect, studiedSeconds, tapUntil, test } from './learner'

for (const platform of ['android', 'ios']) {
  test(`an e-book comes to an ${platform} phone once, is studied there, and comes again when its file is lost`, async ({
    page,
    learner,
  }) => {
    const book = page.getByRole('button', { name: '沟通的艺术' })
    const question = page.getByRole('dialog').filter({ hasText: '电子书打开即自动下载' })
    const reader = page.getByTitle('Book')
    const close = (): Promise<void> => page.getByRole('button', { name: 'Close' }).click()

    // Installed before the page loads, so that the app's timers follow the test's clock from the
    // start.
    await page.clock.install()
    await page.goto(`/?phone=${platform}#/study/course/detail/customer-talk`)
    await tapUntil(book, question)
    await question.getByRole('button', { name: '确认' }).click()
    await expect(reader).toHaveAttribute('src', /demo-phone-files/)
    await close()
    await expect
      .poll(async () => {
        const answer = await page.request.get('/demo-backend/study-commits', { params: { account: learner } })
        const logs = (await answer.json()) as { sectionId: string; hasEnded: boolean }[]
        return logs.filter(({ hasEnded }) => hasEnded).map(({ sectionId }) => sectionId)
      })
      .toEqual(['customer-talk-1-6'])

    // No question is answered here: the file is on the phone, so the reader has to open directly.
    await tapUntil(book, reader)
    await page.clock.runFor(30_000)
    // What the phone spends in a pocket, with the book open, is no study.
    await page.evaluate(() => window.demoPhone!.firePause())
    await page.clock.runFor(600_000)
    await page.evaluate(() => window.demoPhone!.fireResume())
    await page.clock.runFor(30_000)
    await close()
    const seconds = (): Promise<number> => studiedSeconds(page, learner, 'customer-talk-1-6')
    // Two spells of 30 seconds with the book open make 60. Had the 600 seconds in between counted,
    // it would be at least 660, well over the limit of 120.
    await expect.poll(seconds).toBeGreaterThanOrEqual(60)
    expect(await seconds()).toBeLessThan(120)

    // Only the stored file goes; the page isn't reloaded, so the app has to notice the loss by
    // itself.
    await page.evaluate(() => caches.delete('demo-phone-files'))
    await tapUntil(book, question)
    await question.getByRole('button', { name: '确认' }).click()
    await expect(reader).toBeVisible()
  })
}

test('an e-book that comes with a post opens on an iPhone, too', async ({ page }) => {
  await page.goto('/?phone=ios#/askfiler/file-guide/6')
  await expect(page.getByTitle('Book')).toHaveAttribute('src', /simple_download/)
})
