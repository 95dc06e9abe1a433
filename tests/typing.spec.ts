import { expect, test } from './learner'

test('a phone’s key “next” leads through the fields, and sends nothing', async ({ page }) => {
  await page.goto('/#/profile/address')
  await page.getByRole('button', { name: '新增收货地址' }).click()
  const recipient = page.getByLabel('收货人')
  await recipient.fill('林晓雯')
  // Pinyin is being composed: the key confirms it.
  await recipient.dispatchEvent('keydown', { key: 'Enter', keyCode: 229, bubbles: true })
  await expect(recipient).toBeFocused()
  for (const name of ['邮政编码', '联系电话', '详细地址']) {
    await page.keyboard.press('Enter')
    await expect(page.getByLabel(name)).toBeFocused()
  }

  await page.goto('/#/workDetails/null/task-summary')
  await page.getByRole('button', { name: '提交作业' }).click()
  const text = page.getByRole('textbox', { name: '请输入作业内容' })
  await text.click()
  await page.keyboard.type('一、')
  await page.getByPlaceholder('请输入作业标题').press('Enter')
  await expect(text).toBeFocused()
  await page.keyboard.type('二、')
  await expect(text).toHaveText('一、二、')
})

test('whoever types an emoji that isn’t taken hears it at once', async ({ page }) => {
  const told = page.getByText('暂不支持输入表情!')
  await page.goto('/#/workDetails/null/task-summary')
  await page.getByRole('button', { name: '提交作业' }).click()
  await page.getByRole('textbox', { name: '请输入作业内容' }).click()
  await page.keyboard.insertText('很好👍')
  await expect(told).toBeVisible()

  await page.goto('/#/study/course/detail/fire-safety')
  await page.getByRole('tab', { name: '讨论区' }).click()
  await expect(told).toBeHidden()
  await page.getByPlaceholder('说点什么').fill('很好👍')
  await expect(told).toBeVisible()
})
