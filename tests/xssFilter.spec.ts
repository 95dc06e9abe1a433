/*
 * Checks the HTML filter in a real browser by comparing the exact markup it returns. The filter is
 * bundled once in memory, put into the page before each test as the global `filters`, and called
 * there through the helper `xssFilter`. One table of inputs and results covers the named lists and
 * the usual one; the remaining tests look at lazy pictures, a caller's own list and emoji. None of
 * them may go to another address before calling the filter, as the global would be gone with the
 * page.
 */
import { expect, test, type Page } from '@playwright/test'
import { build, type Rolldown } from 'vite'

// The unit tests' page is no real one: what a filter lets through shows only in a browser.
let filterScript: string

// The app's own Vite settings are left out, and nothing is written to disk. The `iife` format with
// the name `filters` turns the module's exports into one global variable, which a plain script tag
// can load.
test.beforeAll(async () => {
  const [bundle] = (await build({
    configFile: false,
    logLevel: 'error',
    publicDir: false,
    build: {
      write: false,
      lib: { entry: 'src/commons/html/xssFilter.ts', formats: ['iife'], name: 'filters' },
    },
  })) as Rolldown.RolldownOutput[]
  // A library build gives one result per format, here a single one, and its first output is the
  // chunk of the entry.
  filterScript = bundle!.output[0].code
})

test.beforeEach(async ({ page }) => {
  await page.addScriptTag({ content: filterScript })
})

type FilterCall = [html: string | null, list?: string, options?: object]

/**
 * The arguments travel to the page as one array, so they must be plain data: a function among the
 * options wouldn't get through.
 */
function xssFilter(page: Page, ...call: FilterCall): Promise<string> {
  return page.evaluate((given) => {
    const { filters } = window as unknown as { filters: { xssFilter: (...call: FilterCall) => string } }
    return filters.xssFilter(...given)
  }, call)
}

/**
 * A row without `list` tests the usual list. The tables are the hardest to follow: where `rowspan`
 * isn't kept, an empty cell holds the place in the rows below. 店 spans two rows and two columns,
 * so the second row begins with an empty cell of two columns before 早. 早 itself spans two rows, so
 * the third row ends with an empty cell of one column after 一 and 二.
 */
const cases: { list?: string; html: string | null; shows: string }[] = [
  { list: 'msg', html: '<table><tr><td>a</td></tr></table>', shows: 'a' },
  {
    list: 'msg',
    html: '<span style="color: red;" onclick="x()">a</span>',
    shows: '<span style="color: red;">a</span>',
  },
  { list: 'msg', html: '<img src="a.png">b', shows: 'b' },
  {
    list: 'name',
    html: '<div><em style="color: red; display: inline-flex; height: 0; font-size: 900px;">a</em></div>',
    shows: '<em style="color: red;">a</em>',
  },
  {
    list: 'name',
    html: '<p>尊敬的同事：</p><p><br></p><p>&nbsp;&nbsp;系统<em>维护</em></p>',
    shows: '尊敬的同事： 系统<em>维护</em>',
  },
  { list: 'content', html: '<img src="a.png" onerror="x()">', shows: '<img src="a.png" loading="lazy">' },
  {
    list: 'content',
    html: '<img src="https://mmbiz.qpic.cn/a"><img src="https://a.example/mmbiz.qpic.cn/a">',
    shows:
      '<img src="https://mmbiz.qpic.cn/a" loading="lazy" referrerpolicy="no-referrer">' +
      '<img src="https://a.example/mmbiz.qpic.cn/a" loading="lazy">',
  },
  { list: 'content', html: '<a href="javascript:x()">a</a>', shows: '<a>a</a>' },
  {
    list: 'content',
    html: '<iframe src="javascript:x()"></iframe><iframe src="https://a.example"></iframe>',
    shows:
      '<iframe sandbox="allow-scripts allow-forms allow-modals"></iframe>' +
      '<iframe src="https://a.example" sandbox="allow-scripts allow-same-origin allow-forms allow-popups"></iframe>',
  },
  {
    list: 'content',
    html: '<p class="init-loading" style="position: fixed; margin-top: -100vh; color: red;">a</p>',
    shows: '<p style="color: red;">a</p>',
  },
  {
    list: 'content',
    html: '<p style="--up: -100vh; margin: var(--up);">a</p><p style="margin: 1em; transform: none;">b</p>',
    shows: '<p style="--up: -100vh;">a</p><p style="margin: 1em;">b</p>',
  },
  {
    list: 'content',
    html: '<p style="text-indent: 32pt;">a</p><p style="text-indent: 448px;">b</p>',
    shows: '<p style="text-indent: 32pt;">a</p><p style="text-indent: min(448px, 60%);">b</p>',
  },
  {
    list: 'remark',
    html: '<img src="https://a.example/..%2\tfb"><img src="https://a.example/x%2F../b"><p style="background-image: url(/a/.\\2e %2fb); color: red;">a</p><p style="background: var(--no, url(/a/..%2fb)); color: red;">a</p>',
    shows: '<img loading="lazy"><img loading="lazy"><p style="color: red;">a</p><p style="color: red;">a</p>',
  },
  {
    list: 'content',
    html: '<section class="a"><span>一</span></section><s>5 月</s><Figure><figcaption>图</figcaption></Figure><sub>2</sub>',
    shows:
      '<div><span>一</span></div><span style="text-decoration: line-through">5 月</span>' +
      '<div><div>图</div></div><sub>2</sub>',
  },
  {
    list: 'content',
    html:
      '<table><tr><th rowspan="2" colspan="2">店</th><th>班</th></tr><tr><td rowspan="2">早</td></tr>' +
      '<tr><td>一</td><td>二</td></tr></table>',
    shows:
      '<table><tbody><tr><td colspan="2">店</td><td>班</td></tr><tr><td colspan="2"></td><td>早</td></tr>' +
      '<tr><td>一</td><td>二</td><td colspan="1"></td></tr></tbody></table>',
  },
  {
    list: 'remark',
    html: `<table><tr>${'<td rowspan="0">'.repeat(500)}${'<tr>'.repeat(2)}</table>`,
    shows: `<table><tbody><tr>${'<td></td>'.repeat(500)}</tr>${'<tr><td colspan="500"></td></tr>'.repeat(2)}</tbody></table>`,
  },
  {
    list: 'msg',
    html: '<table><thead><tr><th>题型</th><th>分值</th></tr></thead><tbody><tr><td>选择</td><td>40</td></tr></tbody></table>',
    shows: '题型 分值<br>选择 40',
  },
  { list: 'msg', html: '<ol><li>一</li><li>二</li></ol>', shows: '<ol><div>一</div><div>二</div></ol>' },
  {
    html: '<ol><li><s>一</s></li></ol><table><tbody><tr><th rowspan="2">二</th></tr></tbody></table>',
    shows: '<ol><li><s>一</s></li></ol><table><tbody><tr><th rowspan="2">二</th></tr></tbody></table>',
  },
  { list: 'remark', html: '一，a<b\n二', shows: '一，a&lt;b<br>\n二' },
  {
    html: `<p style='background-image: url("data:image/svg+xml,<svg a=\\"b\\">")'>a</p>`,
    shows:
      '<p style="background-image: url(&quot;data:image/svg+xml,&lt;svg a=\\&quot;b\\&quot;&gt;&quot;)">a</p>',
  },
  { list: 'content', html: '&#x4E2D;&#xemoji22;', shows: '&#x4E2D;&#xemoji22;' },
  { html: '<iframe src="https://a.example"></iframe>', shows: '' },
  { html: '<p>a<script>x()</script></p>', shows: '<p>a</p>' },
  { html: null, shows: '' },
]

test('lets through what a list names, and no scripts', async ({ page }) => {
  for (const { html, list, shows } of cases) {
    // `soft` goes on after a mismatch, so one run shows each row that fails, and the message names
    // its list and input. `toBe` compares text, so the order of attributes and the spaces count
    // too.
    expect.soft(await xssFilter(page, html, list), `${list ?? 'usual'}: ${html}`).toBe(shows)
  }
})

test('has pictures wait for their turn only where browsers fetch them before they are in sight', async ({
  page,
}) => {
  // The script from `beforeEach` ran while `scrollMargin` was still there. Loading it again after
  // the removal replaces `filters` with one that has only known a browser without it, and
  // `loading="lazy"` stays away.
  await page.evaluate(() => Reflect.deleteProperty(IntersectionObserver.prototype, 'scrollMargin'))
  await page.addScriptTag({ content: filterScript })
  expect(await xssFilter(page, '<img src="a.png">')).toBe('<img src="a.png">')
})

test('keeps attributes tag by tag where a caller brings a list', async ({ page }) => {
  // Three fates in one text: `p` is listed with `style` and keeps it, `b` is listed with nothing
  // and loses the same attribute, and `i` isn't listed, so its tag goes and its text stays.
  const html = '<p style="color: red;"><b style="color: red;">a</b><i>b</i></p>'
  expect(await xssFilter(page, html, 'custom', { whiteList: { p: ['style'], b: [] } })).toBe(
    '<p style="color: red;"><b>a</b>b</p>',
  )
})

test('shows the emoji of a stored text', async ({ page }) => {
  // The page holds nothing but the filter's result, without the app's styles, so the size checked
  // next can't come from a stylesheet of the app.
  await page.setContent(await xssFilter(page, 'a&#xemoji3;b', 'content'))
  const emoji = page.locator('img.emoji[unicode=emoji3]')
  await expect(emoji).toHaveCSS('width', '23px')
  // A broken picture has the right width in CSS too, but its natural width stays 0. Polled, since
  // the picture may still be loading.
  await expect.poll(() => emoji.evaluate((image: HTMLImageElement) => image.naturalWidth)).toBeGreaterThan(0)
})
