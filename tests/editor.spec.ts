import vue from '@vitejs/plugin-vue'
import { build, type Rollup } from 'vite'
import type { Locator, Page } from '@playwright/test'
import { expect, visitorTest as test } from './learner'

/** The editor alone on a page: the tests type into it as a phone's keyboard does. */
let script: string
test.beforeAll(async () => {
  const entry = 'virtual:editor-page'
  const source = `
    import { createApp, h, reactive, ref } from 'vue'
    import RichEditor from '/src/components/editor/RichEditor.vue'
    const editor = ref()
    const page = reactive({ textValue: '', said: { text: '', html: '' } })
    const onContentChange = (said) => (page.said = said)
    createApp({
      render: () => h(RichEditor, { ref: editor, placeholder: '写点什么', textValue: page.textValue, onContentChange }),
    }).mount('#editor')
    Object.assign(window, { page, insertEmbed: (...given) => editor.value.insertEmbed(...given) })`
  const output = (await build({
    configFile: false,
    logLevel: 'error',
    resolve: { alias: { '@': '/src' } },
    plugins: [
      vue(),
      {
        name: 'editor-page',
        resolveId: (id) => (id === entry ? id : undefined),
        load: (id) => (id === entry ? source : undefined),
      },
    ],
    build: {
      write: false,
      minify: false,
      rolldownOptions: { input: entry, output: { format: 'iife', codeSplitting: false } },
    },
  })) as Rollup.RollupOutput
  script = output.output.find((file) => file.type === 'chunk')!.code
})

type Content = { text: string; html: string }
type Tools = {
  page: { textValue: string; said: Content }
  insertEmbed: (kind: string, address: string) => void
}
const tools = (): Tools => window as unknown as Tools

async function openEditor(page: Page): Promise<Locator> {
  await page.route('/editor', (route) =>
    route.fulfill({ contentType: 'text/html', body: '<!doctype html><div id="editor"></div>' }),
  )
  await page.goto('/editor')
  await page.addScriptTag({ content: script })
  return page.getByRole('textbox', { name: '写点什么' })
}

test('x', async ({ page }) => {
  const box = await openEditor(page)
  await box.click()
  await page.keyboard.type('ab')
  expect(await page.evaluate(() => tools().page.said)).toEqual({})
})
