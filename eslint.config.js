import vue from 'eslint-plugin-vue'
import ts from 'typescript-eslint'

/**
 * The folders have an order: platform, app, toolkit, forms, components, pages. Each folder imports only from earlier ones. `data`
 * imports from none of them. All of them except platform are allowed to import from `data`.
 */
const above = {
  'src/data': ['platform', 'app', 'toolkit', 'components', 'forms', 'pages'],
  'src/platform': ['data', 'app', 'toolkit', 'components', 'forms', 'pages'],
  'src/app': ['toolkit', 'components', 'forms', 'pages'],
  'src/toolkit': ['components', 'forms', 'pages'],
  'src/forms': ['components', 'pages'],
  'src/components': ['pages'],
}
const oneWay = Object.entries(above).map(([folder, upper]) => ({
  files: [`${folder}/**/*.{ts,vue}`],
  rules: {
    'no-restricted-imports': [
      'error',
      { patterns: [{ regex: `^(@|(\\.\\./)+)/?(${upper.join('|')})(/|$)`, message: 'Imports run one way.' }] },
    ],
  },
}))

export default ts.config(
  { ignores: ['dist/', 'node_modules/'] },
  ...ts.configs.recommended,
  ...vue.configs['flat/essential'],
  {
    files: ['**/*.vue'],
    languageOptions: { parserOptions: { parser: ts.parser } },
  },
  {
    rules: {
      'no-nested-ternary': 'error',
      'vue/multi-word-component-names': 'off',
      // Components change the values inside a form that they get as a prop. Only replacing the form itself is an error.
      'vue/no-mutating-props': ['error', { shallowOnly: true }],
      '@typescript-eslint/no-unused-expressions': 'off',
    },
  },
  ...oneWay,
  {
    files: ['server/**/*.ts'],
    rules: {
      'no-restricted-imports': [
        'error',
        { patterns: [{ regex: '^(\\.\\./)+src/(?!data/)', message: 'The server shares only sample data with the app.' }] },
      ],
    },
  },
)
