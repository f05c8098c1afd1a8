import type { Plugin } from 'vite'
import uniPlugin from '@dcloudio/vite-plugin-uni'
import presetIcons from '@unocss/preset-icons'
import UnoCSS from '@unocss/vite'
import { defineConfig } from 'vite'

// The plugin is a CommonJS module.
const uni = (uniPlugin as unknown as { default: typeof uniPlugin }).default ?? uniPlugin

/** The UI kit names its icon font at a host of others before the copy that it ships. */
const ownFonts: Plugin = {
  name: 'own-fonts',
  transform: (code, id) => /css/.test(id) ? code.replace(/@font-face\s*\{[^}]*url\(['"]?https?:[^}]*\}/g, '') : undefined,
}

/** The runtime closes each build with an advertisement. */
const noAdvert: Plugin = {
  name: 'no-advert',
  configResolved: ({ plugins }) => {
    delete plugins.find(({ name }) => name === 'uni:cloud')?.closeBundle
  },
}

/** What the dev server has no file for is a call to the backend. */
const NO_APP_FILE = '^/(?!$|[?@]|index\\.html|src/|node_modules/|static/|__)'

/** The first screen comes with the start bundle, not as two dozen files after it. Phones have one bundle anyway. */
const startBundle = { start: ['src/main.ts', 'src/pages/index/index.vue'] }

export default defineConfig({
  plugins: [
    uni(),
    ownFonts,
    noAdvert,
    UnoCSS({ inspector: false, presets: [presetIcons({ extraProperties: { 'display': 'inline-block', 'vertical-align': 'middle' } })] }),
  ],
  server: process.env.DEMO_BACKEND
    ? { host: true, proxy: { [NO_APP_FILE]: { target: process.env.DEMO_BACKEND, ws: true } } }
    : {},
  build: process.env.UNI_PLATFORM === 'h5' ? { rollupOptions: { output: { manualChunks: startBundle } } } : {},
  resolve: { alias: { '@': `${import.meta.dirname}/src` } },
})
