import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import pxToRem from 'postcss-pxtorem'
import Icons from 'unplugin-icons/vite'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { editionOf, editionSettings } from './tools/edition.ts'
import {
  background,
  otherRoutes,
  sharedBySubject,
  sharedBySubjects,
  sharedEditor,
  sharedByTwo,
  sharedKit,
  sharedPlayer,
  sharedWithHome,
  startApp,
  startBase,
  startLibraries,
} from './tools/files.ts'
import { vantParts, vantStyles } from './tools/vantParts.ts'
import {
  compressPreview,
  demoBackend,
  demoPhone,
  otherLicences,
  pdfData,
  preloadApp,
  smallStart,
  startCover,
  vantIconFont,
} from './tools/vitePlugins.ts'

const port = Number(process.env.PORT) || 5173

/** The start fetches them when it needs them, and is the smaller for it. That screens have them at once is no fault. */
const lateForStart = /src\/store\/(home\/home|openItem)\.ts$/

export default defineConfig(({ command, mode }) => {
  const edition = editionOf(mode, command)
  const withDemoPhone = command === 'serve' || mode === 'demo'
  return {
    base: './',
    // Components are written with `setup`, the UI kit's too. The test tools still need the older way.
    define: { __VUE_OPTIONS_API__: String(mode === 'test') },
    resolve: { alias: { '@': '/src', '#demo': '/demo' } },
    server: { port, strictPort: true },
    preview: { port, strictPort: true },
    plugins: [
      // Controls of the players are elements of the browser's own kind.
      vue({ template: { compilerOptions: { isCustomElement: (tag) => tag.startsWith('media-') } } }),
      Components({ dirs: [], dts: 'components.d.ts', resolvers: [VantResolver()] }),
      // What an icon means stands beside it in words: screen readers pass it by.
      Icons({
        compiler: 'vue3',
        iconCustomizer: (_collection, _icon, attributes) => void (attributes['aria-hidden'] = 'true'),
      }),
      vantParts(),
      vantIconFont(),
      startCover(),
      preloadApp('/src/enter.ts'),
      // Around the backend, too: what it answers is compressed as on the platform.
      compressPreview(),
      editionSettings(edition),
      demoBackend(edition.settings),
      pdfData(),
      otherLicences(),
      withDemoPhone ? demoPhone() : smallStart(),
    ],
    // What `npm start` comes across only later would load the page anew. A worker's imports are among that.
    optimizeDeps: { include: ['vant/es', ...vantStyles(), 'pdfjs-dist/legacy/build/pdf.worker.min.mjs'] },
    css: {
      // Sizes are written in px for a screen of 375 px, whose root size is 23.4375 px.
      postcss: { plugins: [pxToRem({ rootValue: 23.4375, propList: ['*'], minPixelValue: 2 })] },
    },
    build: {
      // One edition leaves the others' files alone.
      outDir: `dist/${mode}`,
      target: ['chrome87', 'safari14'],
      license: { fileName: 'licenses.md' },
      // What all subjects share is the largest. The first screen has a limit of its own.
      chunkSizeWarningLimit: 800,
      rolldownOptions: {
        onLog: (level, log, handle) => {
          const isFalseAlarm = log.code === 'INEFFECTIVE_DYNAMIC_IMPORT' && lateForStart.test(log.id ?? '')
          if (!isFalseAlarm) handle(level, log)
        },
        // A busy machine would only complain of itself.
        checks: { bundlerTimings: false },
        input: [
          'index.html',
          'oauth2-center.html',
          'dingtalk-auth.html',
          'free-auth.html',
          'wechat-auth.html',
          'work-wechat-auth.html',
        ],
        output: {
          codeSplitting: {
            // The first one that takes a file keeps it.
            groups: [
              { name: startBase, debugName: 'base' },
              { name: 'vue', test: /node_modules[\\/](@vue|vue|vue-router|pinia)[\\/]/ },
              { name: startLibraries, debugName: 'libraries' },
              { name: startApp, debugName: 'app' },
              { name: otherRoutes, debugName: 'routes' },
              { name: sharedKit, debugName: 'kit' },
              { name: sharedWithHome, debugName: 'first' },
              { name: background, debugName: 'background' },
              { name: sharedBySubjects, debugName: 'shared' },
              { name: sharedByTwo, debugName: 'shared by two' },
              { name: sharedPlayer, debugName: 'player' },
              { name: sharedEditor, debugName: 'editor' },
              { name: sharedBySubject, debugName: 'shared by a subject' },
            ],
          },
        },
      },
    },
    test: {
      include: ['{src,demo,tools}/**/*.test.ts'],
      environment: 'happy-dom',
      // From 25 on, Node.js has an empty one of its own, and the tests would get that in place of the page's.
      execArgv: 'localStorage' in globalThis ? ['--no-experimental-webstorage'] : [],
      // The demo company lives in China, and so do its learners.
      env: { ...edition.settings, TZ: 'Asia/Shanghai' },
      setupFiles: ['tests/setup.ts'],
      // A busy machine takes its time.
      testTimeout: 30_000,
      hookTimeout: 60_000,
      expect: { poll: { timeout: 15_000 } },
      server: { deps: { inline: [/vant/] } },
    },
  }
})
