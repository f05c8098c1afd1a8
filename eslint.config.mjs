import antfu from '@antfu/eslint-config'
import { lateNavigation } from './scripts/lateNavigation.mjs'
import { pageHooks } from './scripts/pageHooks.mjs'

/** Data goes one way: each folder of src/ knows only what stands before it here. */
const layers = [['models'], ['platform', 'config', 'store'], ['utils'], ['mixins'], ['components'], ['pages']]

const direction = layers.slice(0, -1).map((folders, level) => ({
  files: folders.map(folder => `src/${folder}/**`),
  rules: {
    'no-restricted-imports': ['error', { patterns: [
      { regex: `^(@|\\.\\.(/\\.\\.)*)/(${layers.slice(level + 1).flat().join('|')})(/|$)`, message: 'This folder may not know that one.' },
      ...level ? [] : [{ group: ['vue', 'pinia', '@dcloudio/*'], message: 'Rules know no runtime.' }],
    ] }],
    ...!level && { 'no-restricted-globals': ['error', 'uni', 'plus'] },
  },
}))

export default antfu({
  vue: true,
  typescript: true,
  ignores: ['src/pages.json', 'dist', '**/*.md'],
  rules: {
    'no-console': 'off',
    'node/prefer-global/buffer': 'off',
    'node/prefer-global/process': 'off',
  },
}, ...direction, {
  files: ['src/{mixins,components,pages}/**'],
  plugins: { app: { rules: { 'late-navigation': lateNavigation, 'page-hooks': pageHooks } } },
  rules: { 'app/late-navigation': 'error', 'app/page-hooks': 'error' },
}, {
  files: ['src/pages/**'],
  rules: { 'no-restricted-imports': ['error', { paths: [{ name: '@dcloudio/uni-app', importNames: ['onShow'], message: 'It comes after a call or a photo too. Use onReturn for what starts over, and onEachShow for what takes nothing from the user.' }] }] },
})
