import { posix, relative } from 'node:path'
import js from '@eslint/js'
import prettier from 'eslint-config-prettier'
import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/** Who may import from where: the house stands on `commons`, and subjects meet at the front door only. */
function trespass(from, to) {
  const page = /^src\/pages\/(\w+)\//
  const isShared = /^src\/(commons|components|api)\//.test(from)
  if (isShared && page.test(to)) return 'Shared code knows no subject: lift what you need.'
  if (isShared && to.startsWith('src/store/'))
    return 'Shared code reads no store: take the value as a prop or an argument.'
  if (from.startsWith('src/store/') && page.test(to))
    return 'Stores know no screen: open it by route name, or lift what you need.'
  if (page.test(from) && page.test(to) && page.exec(from)[1] !== page.exec(to)[1]) {
    return "Another subject's pages are its own: open its screen by route name, or ask its store."
  }
}

const borders = {
  create(context) {
    const from = relative(import.meta.dirname, context.filename).replaceAll('\\', '/')
    function check({ source }) {
      if (typeof source?.value !== 'string') return
      const path = source.value.replace(/^@\//, 'src/')
      const message = trespass(from, path.startsWith('.') ? posix.join(posix.dirname(from), path) : path)
      if (message) context.report({ node: source, message })
    }
    return {
      ImportDeclaration: check,
      ImportExpression: check,
      ExportNamedDeclaration: check,
      ExportAllDeclaration: check,
    }
  },
}

/**
 * Vue drops the events of what has gone from the page. Behind an `await` that may have happened: what others have to
 * hear is then a function that was given. To close what has gone is the one thing that nobody misses.
 */
const lateEvents = {
  create(context) {
    let emit
    const models = new Set()
    /** For each function around the present place: something was waited for in it. */
    const waited = []
    const isThen = ({ parent }) => /^(then|catch|finally)$/.test(parent.callee?.property?.name)
    const report = (node) =>
      context.report({
        node,
        message:
          'Nobody hears this once the component has gone: make it a prop, `onSaved` for `@saved`, and call that.',
      })
    return {
      VariableDeclarator({ id, init }) {
        if (init?.callee?.name === 'defineEmits') emit = id.name
        if (init?.callee?.name === 'defineModel') models.add(id.name)
      },
      ':function': (node) => void waited.push(isThen(node)),
      ':function:exit': () => void waited.pop(),
      'AwaitExpression:exit': () => void (waited[waited.length - 1] = true),
      'CallExpression:exit'(node) {
        const isLate = node.callee.name === emit && emit && waited.at(-1)
        if (isLate && node.arguments[0]?.value !== 'close') report(node)
      },
      'AssignmentExpression:exit'(node) {
        const isLate = models.has(node.left.object?.name) && waited.at(-1)
        if (isLate && node.right.value !== false) report(node)
      },
    }
  },
}

/** What the libraries offer, too, and this app has one way of its own for. */
const throughOurs = [
  {
    name: 'vue',
    importNames: ['defineAsyncComponent'],
    message: 'Nobody would hear of a lost file: `latePart` and its like (components/late) say so.',
  },
  ...['vant', 'vant/es', 'vant/es/toast'].map((name) => ({
    name,
    importNames: ['showToast', 'showLoadingToast', 'showSuccessToast', 'showFailToast'],
    message: 'Short messages have one place and time: `showToast` and `showWaiting` of commons/toast.',
  })),
]

/** What gives a question: `const isHere = stillHere()`, and after an answer `if (!isHere()) return`. */
const givesQuestion = '[callee.name=/^(stillHere|stillWanted|newestWish|presentWish|newWish)$/]'

export default ts.config(
  { ignores: ['dist', 'public', 'components.d.ts', 'test-results', 'playwright-report'] },
  js.configs.recommended,
  ...ts.configs.recommended,
  ...vue.configs['flat/recommended'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    rules: {
      // The compiler knows every name, in the browser and in Node.js.
      'no-undef': 'off',
      eqeqeq: ['error', 'always', { null: 'ignore' }],
      'no-console': ['error', { allow: ['error', 'warn', 'info'] }],
      '@typescript-eslint/explicit-module-boundary-types': 'error',
      '@typescript-eslint/consistent-type-imports': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      'vue/block-order': ['error', { order: ['script', 'template', 'style'] }],
      'vue/component-api-style': ['error', ['script-setup']],
      'vue/define-macros-order': 'error',
      'vue/multi-word-component-names': 'error',
      'vue/no-deprecated-slot-attribute': ['error', { ignoreParents: ['media-controller'] }],
      'vue/no-unused-refs': 'error',
      'vue/require-default-prop': 'off',
    },
  },
  {
    // What others have written as HTML reaches the page through RichText only. The others show a drawing of the app's
    // own, and a line whose number can be called.
    files: [
      'src/components/text/RichText.vue',
      'src/components/picture/CoverImage.vue',
      'src/pages/account/components/FirmLines.vue',
    ],
    rules: { 'vue/no-v-html': 'off' },
  },
  {
    files: ['src/**'],
    ignores: ['**/*.test.ts'],
    plugins: { house: { rules: { borders, lateEvents } } },
    rules: {
      'house/borders': 'error',
      'house/lateEvents': 'error',
      'no-restricted-imports': ['error', { paths: throughOurs }],
      'no-restricted-syntax': [
        'error',
        {
          selector:
            `:matches(IfStatement, WhileStatement, ConditionalExpression) > CallExpression.test${givesQuestion}, ` +
            `:matches(UnaryExpression[operator="!"], LogicalExpression[operator="&&"]) > CallExpression${givesQuestion}`,
          message:
            'This gives a question for later, which is always true: call it first, and ask what it gave.',
        },
      ],
    },
  },
  { files: ['src/commons/dialog.ts'], rules: { 'no-restricted-imports': 'off' } },
  {
    files: ['src/api/**'],
    rules: {
      'no-restricted-syntax': [
        'error',
        {
          selector:
            ':matches(ArrowFunctionExpression, CallExpression[callee.object.name="request"]) > TemplateLiteral > Identifier[name=/(^i|I)d$/]',
          message: 'Ids come from links, too, and must not lead to another endpoint: write inPath(id).',
        },
      ],
    },
  },
  {
    files: ['tools/**', '**/*.test.ts', 'tests/**', 'demo/**', '*.config.*'],
    rules: { 'no-console': 'off', '@typescript-eslint/explicit-module-boundary-types': 'off' },
  },
  prettier,
)
