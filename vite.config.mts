import type { Plugin } from 'vite'
import { readFileSync } from 'node:fs'
import uniPlugin from '@dcloudio/vite-plugin-uni'
import presetIcons from '@unocss/preset-icons'
import UnoCSS from '@unocss/vite'
import { defineConfig } from 'vite'
import { devServer } from './scripts/devServer'
import { keptPages } from './scripts/keptPages'
import { onePhoneFile } from './scripts/onePhoneFile'

// The plugin is a CommonJS module.
const uni = (uniPlugin as unknown as { default: typeof uniPlugin }).default ?? uniPlugin

const inBrowser = process.env.UNI_PLATFORM === 'h5'

/** The UI library would load its icon font from a foreign host before it tries its own copy. */
const ownFonts: Plugin = {
  name: 'own-fonts',
  transform: (code, id) => /css/.test(id) ? code.replace(/@font-face\s*\{[^}]*url\(['"]?https?:[^}]*\}/g, '') : undefined,
}

/** Some keyboards have a comma for the dot. The UI library's number field drops it, and so makes 15 of "1,5". */
const typedCommas: Plugin = {
  name: 'typed-commas',
  transform: (code, id) => id.includes('wd-input-number') ? code.replace(/event\.detail\.value/g, '$&.replace(/[,，。]/g, ".")') : undefined,
}

/** The runtime closes each build with an advertisement. */
const noAdvert: Plugin = {
  name: 'no-advert',
  configResolved: ({ plugins }) => {
    delete plugins.find(({ name }) => name === 'uni:cloud')?.closeBundle
  },
}

/** The app has no dark look. The runtime takes its own out of all styles but those that it adds to a phone's at the end. */
const lightOnly: Plugin = {
  name: 'light-only',
  generateBundle: {
    order: 'post',
    handler(_, { 'app.css': styles }) {
      if (styles?.type === 'asset')
        styles.source = String(styles.source).replace(/@media \(prefers-color-scheme: dark\)\{(?:[^{}]+\{[^{}]*\})*\}/g, '')
    },
  },
}

/** The packaging looks for this file beside the manifest, where the runtime's compiler doesn't put it. */
const androidManifest: Plugin = {
  name: 'android-manifest',
  generateBundle() {
    this.emitFile({ type: 'asset', fileName: 'AndroidManifest.xml', source: readFileSync('src/AndroidManifest.xml') })
  },
}

interface TemplateNode {
  type: number
  tag: string
  tagType: number
  props: { name: string, arg?: { content: string } }[]
}

/** In the browser the runtime makes each view a component, which only refs and hover effects need. As plain elements, list rows are made in half the time. */
function plainView(node: TemplateNode) {
  if (node.type !== 1 || node.tag !== 'view')
    return
  const names = node.props.map(({ name, arg }) => name === 'bind' ? arg?.content ?? 'ref' : name)
  if (!names.some(name => /^(?:ref|hover)/.test(name)))
    Object.assign(node, { tag: 'uni-view', tagType: 0 })
}

/** An icon inherits its colour anyway; a rule for it would overrule the shared classes. */
const icons = presetIcons({
  extraProperties: { 'display': 'inline-block', 'vertical-align': 'middle' },
  processor: css => void delete css.color,
})

/**
 * The first screen comes with the start bundle, not as two dozen files after it. The browser parses its three parts
 * side by side. Phones have one bundle anyway.
 */
const startBundle = { vue: ['vue', 'vue-router'], runtime: ['@dcloudio/uni-h5'], start: ['src/main.ts', 'src/pages/index/index.vue'] }

export default defineConfig({
  plugins: [
    uni(inBrowser ? { vueOptions: { template: { compilerOptions: { nodeTransforms: [plainView as any] } } } } : {}),
    ownFonts,
    typedCommas,
    noAdvert,
    devServer,
    inBrowser ? keptPages() : [onePhoneFile(), lightOnly, androidManifest],
    UnoCSS({ inspector: false, presets: [icons] }),
  ],
  build: inBrowser ? { rollupOptions: { output: { manualChunks: startBundle } } } : { target: 'es2017' },
  resolve: { alias: { '@': `${import.meta.dirname}/src` } },
})
