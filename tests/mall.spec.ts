/*
 * Orders goods in the points mall through a real browser while requests are delayed, cut off,
 * refused or answered from old data. Many tests fill in the order form through openOrder, which
 * uses choose for each pick-up field, then set up a disturbance, tap submit and look at both
 * sides: what the page tells the learner, and which POSTs the platform got, read through sent. A
 * disturbance or a wait has to be set up before the tap that causes its request. Where the
 * platform's data must change behind the page's back, press sends a command past the page.
 */
import type { Locator, Page } from '@playwright/test'
import { countRecord, expect, hold, readOldCopy, received, test, trouble } from './learner'

/** The order page of goods, filled in as far as the platform needs it. */
async function openOrder(page: Page, goods = 'goods-cup'): Promise<void> {
  // Only the hash differs between these addresses, so from a page that is already open this is a
  // move within the same document. Requests under way and what the app keeps in memory survive it,
  // which later tests need.
  await page.goto(`/#/integral-mall/detail/${goods}`)
  await page.getByRole('button', { name: '立即兑换' }).click()
  await choose(page, '提货地区', '上海')
  await choose(page, '提货地点', '前台')
}

/**
 * Opens the sheet behind a field, picks a value and confirms it. The last wait ends once the
 * field's button carries the value, as in "提货地区 上海", so no caller submits before the form has
 * taken it.
 */
async function choose(page: Page, field: string, value: string): Promise<void> {
  const sheet = page.getByRole('dialog').filter({ hasText: field })
  await page.getByRole('button', { name: field }).click()
  // Without exact, a longer name that contains the value would match as well, and a click on two
  // matches fails.
  await sheet.getByRole('button', { name: value, exact: true }).click()
  await sheet.getByRole('button', { name: '确认' }).click()
  await expect(page.getByRole('button', { name: `${field} ${value}` })).toBeVisible()
}

const submit = (page: Page): Locator => page.getByRole('button', { name: '确认并提交订单' })
/**
 * Goes out with the page's cookies but not through the page, so the page neither sees it nor holds
 * it up. An error status does not reject here; a command that failed shows only in a later
 * expectation.
 */
const press = (page: Page, command: string, data: object): Promise<unknown> =>
  page.request.post(`/demo-backend/commands/${command}`, { data })

/** What the platform was asked to do, not what it was asked for. */
async function sent(page: Page, path: string): Promise<Record<string, string>[]> {
  // Reads under the same path would add to the counts, and the counts are what shows whether an
  // order went out twice.
  return (await received(page, path)).filter(({ method }) => method === 'POST').map(({ body }) => body)
}

test('from the mall to a cup that has arrived and is reviewed, though answers get lost', async ({
  page,
  learner,
}) => {
  await page.goto('/#/integral-mall/index')
  await received(page, '')
  await page
    .getByRole('button', { name: /学堂保温杯/ })
    .first()
    .click()
  await page.getByRole('button', { name: '立即兑换' }).click()
  await choose(page, '提货地区', '上海')
  await choose(page, '提货地点', '前台')
  await expect(page.getByText('当前积分：900')).toBeVisible()
  await page.getByRole('textbox', { name: '备注' }).fill('请放前台')
  // The order reaches the platform and just its answer is lost, once. The page has to find out
  // that the order exists.
  await trouble(page, { path: 'mall/order-front', method: 'POST', cut: 'answer', times: 1 })
  await submit(page).click()

  await expect(page.getByRole('heading', { name: '商品兑换成功' })).toBeVisible()
  await expect(page.getByText('上海 前台 提取点')).toBeVisible()
  // An array given to toMatchObject must also agree in length, so this proves a single order,
  // besides its pick-up point and note.
  expect(await sent(page, 'mall/order-front')).toMatchObject([{ pickUpId: 'station-2', notes: '请放前台' }])
  // A page that the phone has dropped meanwhile tells what the platform knows.
  await page.reload()
  await expect(page.getByText('前台 提取点')).toBeVisible()
  await page.getByRole('button', { name: '返回至积分商城首页' }).click()
  await expect(page).toHaveURL(/integral-mall\/index/)

  await page.goto('/#/my-integral-mall-order')
  // Looked up anew at each use, so it stands for the order under whichever tab is open. A count of
  // zero further down means that the order has left that tab.
  const order = page.getByRole('article')
  await expect(order).toContainText('待发货')
  await press(page, 'sendOrders', { account: learner })
  await page.getByRole('tab', { name: '待收货' }).click()
  await trouble(page, { path: 'order-front/receipt', cut: 'answer', times: 1 })
  await order.getByRole('button', { name: '确认收货' }).click()
  await expect(page.getByText('已确认收货')).toBeVisible()
  await expect(order).toHaveCount(0)

  await page.getByRole('tab', { name: '待评价' }).click()
  await order.getByRole('button', { name: '评价' }).click()
  // The account is part of the words, so at the end they can't be found in a review by somebody
  // else.
  const words = `第${learner}个杯子`
  await page.getByRole('textbox').fill(words)
  // The review itself goes through, and the step after it fails once. The page therefore says that
  // the review is published, and another tap has just the rest to do.
  await trouble(page, { path: 'completeOrder', status: 500, times: 1 })
  await page.getByRole('button', { name: '提交' }).click()
  await expect(page.getByText('您的评价已经发布')).toBeVisible()
  // Whoever opens it again while it is being sent doesn't have to judge a second time.
  const finishing = await hold(page, /completeOrder/)
  await page.getByRole('button', { name: '提交' }).click()
  // Going back any earlier might leave before the request is out, and then there would be nothing
  // still being sent.
  await finishing.isAsked
  await page.goBack()
  await order.getByRole('button', { name: '评价' }).click()
  await expect(page.getByText('上次提交的内容还在发送')).toBeVisible()
  finishing.release()
  await expect(page.getByRole('heading', { name: '评价成功' })).toBeVisible()
  // One review but two completions: the first completion got the 500, the second was held and
  // released. Sending everything again on the second tap would give two reviews here.
  expect(await sent(page, 'system/comment')).toMatchObject([{ businessId: 'goods-cup', businessType: '6' }])
  expect(await sent(page, 'completeOrder')).toHaveLength(2)
  await page.goto('/#/integral-mall/detail/goods-cup')
  await expect(page.getByText(words)).toBeVisible()
})

test('a second try asks what has become of the first, before anything is sent or checked', async ({
  page,
}) => {
  await openOrder(page)
  await received(page, '')
  await trouble(page, { path: 'mall/order-front', method: 'POST', cut: 'answer', times: 1 })
  // The first look notes what there was before. The second one gets lost, too, and so does its second try.
  await trouble(page, { path: 'my-order-list', times: 1 })
  // Troubles for one path are used up in order. The entry above takes the first request and lets
  // it pass; these two take the look after the lost order and its repetition.
  await trouble(page, { path: 'my-order-list', cut: 'answer', times: 2 })
  await submit(page).click()
  await expect(page.getByText('网络异常请检查网络')).toBeVisible()

  // The points are gone by now: they are no reason to turn the learner away.
  await submit(page).click()
  await expect(page.getByRole('heading', { name: '商品兑换成功' })).toBeVisible()
  await expect(page.getByText('这是您上次提交的订单')).toBeVisible()
  // Two taps and one POST: the second tap found the earlier order in the list instead of placing
  // another.
  expect(await sent(page, 'mall/order-front')).toHaveLength(1)
})

test('an order whose answer gets lost is found again on a platform that counts its goods', async ({
  page,
}) => {
  // The id is a number here and text in the address below, so finding the order again must not
  // depend on its type.
  await countRecord(page, 'goods-1-11', 7004001)
  await openOrder(page, '7004001')
  await received(page, '')
  await trouble(page, { path: 'mall/order-front', method: 'POST', cut: 'answer', times: 1 })
  await submit(page).click()
  await expect(page.getByRole('heading', { name: '商品兑换成功' })).toBeVisible()
  expect(await sent(page, 'mall/order-front')).toHaveLength(1)
})

test('what was just ordered is what the page says, though the platform reads from an older copy', async ({
  page,
  learner,
}) => {
  // One cup leaves too few points for another, so these have to be there before the loop orders
  // two.
  await press(page, 'givePoints', { account: learner, points: '1000' })
  await readOldCopy(page, /mall\/order-front$/)
  // The same goods are ordered twice and only the note differs. A result page that took its order
  // from an outdated list would show 给自己 in the second round.
  for (const note of ['给自己', '给新同事']) {
    await openOrder(page)
    await page.getByRole('textbox', { name: '备注' }).fill(note)
    await submit(page).click()
    await expect(page.getByRole('heading', { name: '商品兑换成功' })).toBeVisible()
    await expect(page.getByText(note)).toBeVisible()
  }
})

test('an order is told as what it is where the network goes before its page comes, and nobody orders twice', async ({
  page,
  context,
}) => {
  await openOrder(page)
  await received(page, '')
  await page.route(/order-front$/, async (route) => {
    // The order matters: the platform gets the order and the page gets its answer before the
    // network goes. Offline any sooner, the order itself would be lost, not just the page that
    // tells of it.
    await route.fulfill({ response: await route.fetch() })
    await context.setOffline(true)
  })
  await submit(page).click()
  // The address must change while still offline; the heading is awaited only once the network is
  // back.
  await expect(page).toHaveURL(/orderResult/)
  await context.setOffline(false)
  await expect(page.getByRole('heading', { name: '商品兑换成功' })).toBeVisible()
  expect(await sent(page, 'mall/order-front')).toHaveLength(1)
})

test('an address that arrives once its form was left is the one of the order', async ({ page }) => {
  await openOrder(page)
  await page.getByRole('radio', { name: '快递' }).click()
  await page.getByRole('button', { name: '新增收货地址' }).click()
  await page.getByLabel('收货人').fill('林晓雯')
  await page.getByLabel('联系电话').fill('13800138000')
  await page.getByLabel('详细地址').fill('南京东路299号')
  // The end of the pattern leaves out longer paths such as receiving-address/personal, so the
  // reading of the address book isn't held along with the saving.
  const saving = await hold(page, /receiving-address$/)
  await page.getByRole('button', { name: '保存' }).click()
  await saving.isAsked
  // The form is gone before its answer comes. The new address must reach the order page all the
  // same, without being chosen there.
  await page.goBack()
  await expect(submit(page)).toBeVisible()
  saving.release()
  await expect(page.getByText('南京东路299号')).toBeVisible()
})

test('an order that is still on its way is waited for, in another tab and after a reload', async ({
  page,
  context,
}) => {
  const goods = 'goods-3-3'
  const tab = await context.newPage()
  // Both forms are complete before either is sent, so the second tab can't learn of the order
  // merely by loading. The tabs share one context and with it the login.
  for (const each of [page, tab]) await openOrder(each, goods)
  await received(page, '')
  const order = await hold(page, /order-front$/)
  await submit(page).click()
  await order.isAsked
  // Set up before the tap, or a quick answer could pass unnoticed. Waiting for it before the
  // release makes sure that the second tab has looked while the first order was still open.
  const look = tab.waitForResponse(/my-order-list/)
  await submit(tab).click()
  await look
  order.release()
  for (const each of [page, tab])
    await expect(each.getByRole('heading', { name: '商品兑换成功' })).toBeVisible()
  expect(await sent(page, 'mall/order-front')).toHaveLength(1)

  await openOrder(page, goods)
  await trouble(page, { path: 'mall/order-front', method: 'POST', delay: 3000, times: 1 })
  await submit(page).click()
  // One order is there from the two tabs, so 2 means that this one has arrived. A reload before
  // that could break off the request; after it, the three seconds of delay are still running. The
  // count must then stay at 2.
  await expect.poll(async () => (await sent(page, 'mall/order-front')).length).toBe(2)
  await page.reload()
  await expect(page.getByRole('heading', { name: '商品兑换成功' })).toBeVisible()
  expect(await sent(page, 'mall/order-front')).toHaveLength(2)
})

test('who leaves a slow order and opens the same goods again is led to it', async ({ page }) => {
  await openOrder(page)
  const order = await hold(page, /order-front$/)
  await submit(page).click()
  await order.isAsked
  await page.goBack()
  await page.getByRole('button', { name: '立即兑换' }).click()
  // While the earlier order is open the button has another name, so submit would find nothing to
  // tap here.
  await expect(page.getByRole('button', { name: '正在确认上次的订单' })).toBeVisible()
  order.release()
  await expect(page.getByText('这是您上次提交的订单')).toBeVisible()
  await expect(page.getByRole('heading', { name: '商品兑换成功' })).toBeVisible()
  await expect(page.getByText('前台 提取点')).toBeVisible()
})

test('an order goes out as it was when it was sent, whatever is filled in meanwhile', async ({ page }) => {
  await openOrder(page)
  await received(page, '')
  const note = page.getByRole('textbox', { name: '备注' })
  await note.fill('请放前台')
  // The points are asked for before the order goes out. Holding that answer leaves a gap in which
  // the form can be left and another one filled in.
  const check = await hold(page, /personal-integral/)
  await submit(page).click()
  await check.isAsked
  await page.goBack()
  // The first step back leads to the goods, this one away from them. The order begun there has to
  // go on without its page.
  await page.getByRole('button', { name: '返回' }).click()
  await openOrder(page, 'goods-3-3')
  await note.fill('送给同事')
  await page.getByRole('textbox', { name: '数量' }).fill('2')
  check.release()
  await expect.poll(() => sent(page, 'mall/order-front')).toMatchObject([{ notes: '请放前台' }])
  // The order items travel as JSON text inside the body, hence the search for a piece of text. A
  // count of 2 would come from the form that was filled in later.
  expect((await sent(page, 'mall/order-front'))[0]!.orderItems).toContain('"goodsCount":1')
  // The finished order must not empty or replace the form that is open now. The locator is
  // resolved again here, so it means the field of the second goods.
  await expect(note).toHaveValue('送给同事')
})

test('the total follows each key, and nothing is ordered that the points are not enough for', async ({
  page,
}) => {
  await openOrder(page, 'goods-3-3')
  await received(page, '')
  await page.getByRole('textbox', { name: '数量' }).fill('3')
  // Three pieces at 380 make 1140, more than the 900 points a learner has in the first test.
  // Filling in fires an input event without leaving the field, so the total can't wait for a blur.
  await expect(page.getByRole('contentinfo')).toContainText('1140 积分')
  await submit(page).click()
  await expect(page.getByText('当前积分不足')).toBeVisible()
  expect(await sent(page, 'mall/order-front')).toEqual([])
})

test('a price that has risen meanwhile is shown before anybody pays it', async ({ page }) => {
  // Nobody else orders it.
  const goods = { goodsId: 'goods-4-8' }
  // Sets the starting price itself, so the test holds whatever the price was before.
  await press(page, 'changePrice', { ...goods, integral: '190' })
  await openOrder(page, goods.goodsId)
  await received(page, '')
  // Comes after the form has loaded, so the page still counts with 190 when submit is tapped. That
  // tap must only bring the new total of 220.
  await press(page, 'changePrice', { ...goods, integral: '220' })
  await submit(page).click()
  await expect(page.getByText(/请核对新的合计/)).toBeVisible()
  await expect(page.getByRole('contentinfo')).toContainText('220 积分')
  expect(await sent(page, 'mall/order-front')).toEqual([])

  // The price on the page and the one on the platform are both 220 now, so the same tap goes
  // through.
  await submit(page).click()
  await expect(page.getByRole('heading', { name: '商品兑换成功' })).toBeVisible()
})

test('back on the order page of one thing, another that was looked at since is not ordered', async ({
  page,
}) => {
  await openOrder(page)
  await page.goto('/#/integral-mall/detail/goods-kit')
  await expect(page.getByRole('heading', { name: '家用安全急救包' })).toBeVisible()
  // Goes back to the order page of the cup after the kit was the last thing loaded. The order must
  // follow the address, not whatever goods were looked at last.
  await page.goBack()
  await expect(submit(page)).toBeVisible()
  await expect(page.getByRole('main')).toContainText('学堂保温杯')
})

test('goods that do not load leave the learner where they are', async ({ page }) => {
  await page.goto('/#/integral-mall/list/shelf-6/安心防护')
  await trouble(page, { path: 'goods-front/goods-6-3', status: 500, times: 1 })
  const goods = page.getByRole('button', { name: /应急强光手电筒/ })
  await goods.click()
  await expect(page.getByText('加载失败')).toBeVisible()
  await expect(page).toHaveURL(/integral-mall\/list/)
  // The single failure is used up, so the same tap now succeeds. This also shows that the failed
  // try left the button usable.
  await goods.click()
  await expect(page.getByRole('button', { name: '立即兑换' })).toBeEnabled()
})

test('the way back from an order leads past goods that are gone by now', async ({ page }) => {
  await page.goto('/#/integral-mall/list/shelf-6/安心防护')
  await page.getByRole('button', { name: /轻便骑行头盔/ }).click()
  await page.getByRole('button', { name: '立即兑换' }).click()
  await expect(submit(page)).toBeVisible()
  // Set once the order page stands, because getting there needs the same request. One step back
  // would end on goods that can't be shown, so the page has to go one further, to the list.
  await trouble(page, { path: 'goods-front/goods-6-4', errorCode: 33023 })
  await page.goBack()
  await expect(page).toHaveURL(/integral-mall\/list/)
})

test('what comes late pushes no goods away under the finger, and the page begins with its banners', async ({
  page,
}) => {
  const banners = await hold(page, /mall\/banner/)
  const notices = await hold(page, /mall\/announcement/)
  await page.goto('/#/integral-mall/index')
  await banners.isAsked
  const heading = page.getByRole('heading', { name: '兑换排行榜' })
  // Measured from the top of the window, so it changes with scrolling as well as with anything
  // that pushes from above. A heading that isn't drawn counts as 0, which is why it must be
  // visible before the first measurement.
  const place = async (): Promise<number> => (await heading.boundingBox())?.y ?? 0
  await expect(heading).toBeVisible()
  let before = await place()
  banners.release()
  await expect(page.locator('.banners')).toBeInViewport({ ratio: 1 })
  // With 0 digits, a difference below half a pixel passes: 400.4 against 400 is close enough,
  // 400.6 is not.
  expect(await place()).toBeCloseTo(before, 0)

  // The wheel turns whatever lies under the mouse, so the mouse has to be there first.
  await page.locator('.banners').hover()
  await page.mouse.wheel(0, 300)
  // The wheel call doesn't wait for the scrolling. Measuring before the banners are out of view
  // could catch the heading on its way.
  await expect(page.locator('.banners')).not.toBeInViewport()
  before = await place()
  notices.release()
  await expect(page.locator('.notices')).toBeAttached()
  expect(await place()).toBeCloseTo(before, 0)
})

test('an order asks for a new address only from whoever has none', async ({ page }) => {
  const book = await hold(page, /receiving-address\/personal/)
  await page.goto('/#/integral-mall/detail/goods-cup')
  await page.getByRole('button', { name: '立即兑换' }).click()
  await page.getByRole('radio', { name: '快递' }).click()
  // As long as the address book isn't known, the page may not claim that it is empty. The wish for
  // a new address comes only with the empty answer.
  await expect(page.getByRole('button', { name: '请选择收货地址' })).toBeVisible()
  book.release()
  await expect(page.getByRole('button', { name: '新增收货地址' })).toBeVisible()
})

test('an address takes a number as people write it, and goes once, though an answer is lost', async ({
  page,
}) => {
  await page.goto('/#/profile/address')
  await expect(page.getByText('暂无内容')).toBeVisible()
  await page.getByRole('button', { name: '新增收货地址' }).click()
  await page.getByLabel('收货人').fill('林晓雯')
  // The country code and the spaces have to go: the list further down shows 13800138000.
  await page.getByLabel('联系电话').fill('+86 138 0013 8000')
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.getByText('详细地址不能为空').first()).toBeVisible()
  // Only the missing field is filled in now, so name and number must have survived the refused
  // save.
  await page.getByLabel('详细地址').fill('南京东路 299 号')
  await page.getByRole('button', { name: '保存' }).click()
  await expect(page.getByRole('article')).toContainText('13800138000')

  // Limited to DELETE, as other requests under this path are needed. The address is gone although
  // the page never hears so, and the learner must still be told that it worked.
  await trouble(page, { method: 'DELETE', path: 'receiving-address', cut: 'answer', times: 1 })
  await page.getByRole('button', { name: '删除' }).click()
  await page.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await expect(page.getByText('删除成功')).toBeVisible()
  await expect(page.getByText('暂无内容')).toBeVisible()
})

test('an announcement is unread until it has been opened', async ({ page }) => {
  await readOldCopy(page, /insertReadStatus/)
  await page.goto('/#/home/profile')
  await page.getByRole('button', { name: '公告' }).click()
  const notice = page.getByRole('button', { name: /冬季用电安全提醒/ })
  await expect(notice.getByRole('img', { name: '未读' })).toBeVisible()
  const isRead = page.waitForResponse(/insertReadStatus/)
  await notice.click()
  await expect(page.getByText('下班前请关闭取暖器。')).toBeVisible()
  // Going back only after this answer means the list is read later than the mark was set. An older
  // copy can still call the notice unread, so the page has to remember it.
  await isRead
  await page.goBack()
  // A count of zero would also hold for a list that hasn't loaded, so the notice must be there
  // first.
  await expect(notice).toBeVisible()
  await expect(notice.getByRole('img', { name: '未读' })).toHaveCount(0)
})

test('a notice of the mall is read, whichever way somebody has come to it', async ({ page }) => {
  await readOldCopy(page, /announcement\/mall-notice/)
  await page.goto('/#/integral-mall/noticeList')
  const unread = page.getByRole('img', { name: '未读' })
  await expect(unread).toHaveCount(4)
  // Opens the notice by its address, without a tap in the list, and it has to count as read just
  // the same: 4 unread become 3.
  await page.goto('/#/integral-mall/noticeDetails/mall-notice-1')
  await expect(page.getByRole('article')).toBeVisible()
  await page.goto('/#/integral-mall/noticeList')
  await expect(unread).toHaveCount(3)
})
