import { dirname, relative, resolve, sep } from 'node:path'
import compat from 'eslint-plugin-compat'
import es from 'eslint-plugin-es-x'
import vue from 'eslint-plugin-vue'
import globals from 'globals'
import tseslint from 'typescript-eslint'

const browserOnly = [
  'window',
  'document',
  'localStorage',
  'sessionStorage',
  'navigator',
  'location',
  'history',
  'fetch',
  'alert',
  'confirm',
].map(name => ({
  name,
  message: 'Only src/platform touches the browser: use what it offers, or add it there.',
}))

const restrictImports = (...patterns) => ({
  '@typescript-eslint/no-restricted-imports': ['error', { patterns }],
})

const noViews = {
  group: ['@/views/**', '**/views/**'],
  message: 'Nothing imports a page. What two areas need lies in components/, types/ or utils/.',
}

/** Spread out, a literal's properties are no longer checked for misspelt names. */
const spreadLiterals = [
  'ObjectExpression > SpreadElement > ObjectExpression',
  'ArrayExpression > SpreadElement > ArrayExpression',
].map(selector => ({ selector, message: 'Write the properties or items themselves.' }))

/** An answer that nobody looks at may be a refusal. `api.user.check()` only renews the account that the app holds. */
const unheardAnswers = {
  selector:
    'ExpressionStatement > AwaitExpression > CallExpression > MemberExpression.callee:has(Identifier[name="api"]):not(:has(CallExpression)):not([object.property.name="user"][property.name="check"])',
  message: 'Nobody would hear of a refusal: write dataOf(await …), within useSending() where a tap sends it.',
}

/** The folder of pages that a file belongs to: "clan/tree", or "clan" for what serves all of that group's folders. */
function areaOf(file) {
  const [group, area, ...rest] = relative('src/views', file).split(sep)
  if (group === '..') return ''
  return rest.length && area !== 'components' ? `${group}/${area}` : group
}

/** What passes or fails in browser tests with the speed of the machine. */
const dependsOnTime = [
  {
    selector: 'CallExpression[callee.property.name="waitForTimeout"]',
    message: 'Wait for what the user sees, not for a time.',
  },
  {
    selector: 'Property[key.name="state"][value.value=/^(hidden|detached)$/]',
    message: 'Use gone(): while pages slide, everything is hidden for a moment.',
  },
  {
    selector:
      'CallExpression[callee.name="expect"] > AwaitExpression > CallExpression[callee.property.name=/^(allInnerTexts|count|getAttribute|innerText|inputValue|is[A-Z].*|textContent)$/]',
    message: 'This reads at once, whatever still loads. Use expect.poll(), or gone().',
  },
]

/** Relative paths lead to other areas as well, by as many steps up as it takes. */
const ownArea = {
  create: context => ({
    ImportDeclaration(node) {
      const path = node.source.value
      if (!path.startsWith('.')) return
      const [own, other] = [context.filename, resolve(dirname(context.filename), path)].map(areaOf)
      if (other && other !== own && other !== own.split('/')[0])
        context.report({ node, message: noViews.message })
    },
  }),
}

export default tseslint.config(
  { ignores: ['dist', 'node_modules', '.data', 'public'] },
  ...tseslint.configs.recommended,
  ...vue.configs['flat/recommended'],
  {
    languageOptions: { globals: { ...globals.node } },
  },
  {
    files: ['**/*.{ts,vue}'],
    languageOptions: {
      parserOptions: { parser: tseslint.parser, project: './tsconfig.json', extraFileExtensions: ['.vue'] },
    },
    rules: { '@typescript-eslint/no-floating-promises': 'error' },
  },
  {
    rules: {
      '@typescript-eslint/no-explicit-any': 'error',
      '@typescript-eslint/no-unused-vars': ['error', { argsIgnorePattern: '^_', varsIgnorePattern: '^_' }],
      'vue/multi-word-component-names': 'off',
      // Layout is prettier's business.
      'vue/html-self-closing': 'off',
      'vue/html-indent': 'off',
      'vue/html-closing-bracket-newline': 'off',
      'vue/max-attributes-per-line': 'off',
      'vue/singleline-html-element-content-newline': 'off',
      'vue/multiline-html-element-content-newline': 'off',
      'vue/first-attribute-linebreak': 'off',
      'vue/attributes-order': 'off',
      'vue/require-default-prop': 'off',
      // Tests define small pages side by side.
      'vue/one-component-per-file': 'off',
      'vue/no-v-html': 'error',
      'no-restricted-syntax': ['error', ...spreadLiterals],
      'vue/require-explicit-emits': 'error',
    },
  },
  {
    files: ['tests/**/*.test.ts'],
    rules: { 'no-restricted-syntax': ['error', ...spreadLiterals, ...dependsOnTime] },
  },
  {
    files: ['src/**/*.{ts,vue}'],
    ignores: ['src/platform/**', 'src/**/*.test.ts'],
    languageOptions: { globals: globals.browser },
    plugins: { qarvel: { rules: { 'own-area': ownArea } } },
    rules: {
      'no-restricted-globals': ['error', ...browserOnly],
      'no-restricted-syntax': ['error', ...spreadLiterals, unheardAnswers],
      'qarvel/own-area': 'error',
      ...restrictImports(noViews),
    },
  },
  {
    // What the phones of 2020 lack. The build rewrites newer syntax, but no functions.
    files: ['src/**/*.{ts,vue}'],
    ignores: ['src/**/*.test.ts'],
    plugins: { compat, 'es-x': es },
    settings: {
      browsers: ['chrome 87', 'safari 14.1'],
      // src/platform/older.ts has these, and the two that are off below.
      polyfills: ['Array.findLast', 'Array.findLastIndex', 'Object.hasOwn', 'URL.canParse'],
    },
    rules: {
      'compat/compat': 'error',
      ...es.configs['flat/no-new-in-es2023'].rules,
      ...es.configs['flat/no-new-in-es2024'].rules,
      ...es.configs['flat/no-new-in-es2025'].rules,
      'es-x/no-array-prototype-findlast-findlastindex': 'off',
      'es-x/no-array-prototype-toreversed': 'off',
    },
  },
  ...[
    { files: ['src/utils/**/*.ts'], above: [] },
    { files: ['src/platform/**/*.ts'], above: ['@/utils/**', '@/utils'] },
  ].map(({ files, above }) => ({
    files,
    ignores: ['src/**/*.test.ts'],
    rules: restrictImports(noViews, {
      group: ['@/api/**', '@/api', '@/store/**', '@/composables/**', '@/components/**', ...above],
      message: 'Imports point down: views, components, composables, store and api, utils, platform.',
    }),
  })),
  {
    files: ['src/family/**/*.ts'],
    ignores: ['src/**/*.test.ts'],
    rules: restrictImports({
      regex: '^(?!@/types/|\\./)',
      message: 'The server uses this folder, too: it knows the records in src/types and nothing else.',
    }),
  },
)
