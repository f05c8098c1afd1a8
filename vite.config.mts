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

export default defineConfig({
  plugins: [
    uni(),
    ownFonts,
    UnoCSS({ presets: [presetIcons({ extraProperties: { 'display': 'inline-block', 'vertical-align': 'middle' } })] }),
  ],
  resolve: { alias: { '@': `${import.meta.dirname}/src` } },
})
