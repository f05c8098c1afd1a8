import { cpSync, mkdirSync, mkdtempSync, symlinkSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, resolve } from 'node:path'
import { BUILT_FOR } from '../tests/phone/device'

const FILES = {
  'src/manifest.json': '{ "vueVersion": "3", "uniStatistics": { "enable": false } }',
  'src/pages.json': '{ "pages": [{ "path": "first" }, { "path": "second" }] }',
  // On phones, the start is measured until the first call.
  'src/first.vue': `<script setup>
    // #ifdef APP-PLUS
    uni.request({ url: '${BUILT_FOR}' })
    // #endif
    </script>
    <template><view>first</view></template>`,
  'src/second.vue': '<template><view>second</view></template>',
  'src/App.vue': '<script>export default {}</script>',
  'src/main.ts': `import { createSSRApp } from 'vue'
    import App from './App.vue'
    export const createApp = () => ({ app: createSSRApp(App) })`,
  'vite.config.mjs': `import uni from '@dcloudio/vite-plugin-uni'
    export default { plugins: [uni.default()] }`,
}

/** Writes a project of the same runtime with two empty screens into a temporary folder. */
export function writeEmptyApp(): string {
  const folder = mkdtempSync(join(tmpdir(), 'empty-app-'))
  mkdirSync(join(folder, 'src'))
  for (const [name, text] of Object.entries(FILES))
    writeFileSync(join(folder, name), text)
  for (const name of ['index.html', 'package.json'])
    cpSync(name, join(folder, name))
  symlinkSync(resolve('node_modules'), join(folder, 'node_modules'))
  return folder
}
