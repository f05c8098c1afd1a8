import type { Plugin } from 'vite'
import { firstPage } from '../src/config/pageTable'

const FILE = 'app-service.js'
const PAGE = '\0page:'

/** Runs a part when it is first needed, and keeps its exports. An error is logged here each time, because the code that loads a page doesn't report it. */
const LOADER = `function (parts) {
  var loaded = { 'vue': Vue, '@vue/shared': uni.VueShared }
  function load(name) {
    if (!(name in loaded)) {
      try {
        parts[name](loaded[name] = {}, load)
      } catch (error) {
        console.error(error)
        delete loaded[name]
        throw error
      }
    }
    return loaded[name]
  }
  load('./${FILE}')
}`

/**
 * A phone reads all logic from one file at each start. In that file every page but the first, and whatever else comes
 * by `import()`, is a function: the engine only skims it until it is wanted.
 */
export function onePhoneFile(): Plugin {
  let banner = ''
  return {
    name: 'one-phone-file',
    enforce: 'post',
    // The runtime makes a second build, for native pages, which needs no such file.
    apply: () => process.env.UNI_COMPILER !== 'nvue',

    // Engines hold plain ASCII in half the room, and read it faster.
    config: () => ({ build: { terserOptions: { format: { ascii_only: true } } } }),

    configResolved({ plugins }) {
      // This plug-in would wrap each import() in code for browsers, which hides the reason of a failure.
      delete plugins.find(({ name }) => name === 'vite:build-import-analysis')?.transform
    },

    // Each page is imported through a small module. If the page were the entry of its part, its styles would change their order.
    transform: (code, id) => id.endsWith('pages-json-js')
      ? code.replace(/import (\w+) from '\.(\/.+)\.vue'/g, (line, name, route) => route === firstPage ? line : `const ${name} = () => import('page:${route}')`)
      : undefined,
    resolveId: id => id.startsWith('page:') ? `\0${id}` : undefined,
    load: id => id.startsWith(PAGE) ? `export { default } from '@${id.slice(PAGE.length)}.vue'` : undefined,

    outputOptions(options) {
      banner = options.banner as string
      return { ...options, format: 'cjs', banner: '', dynamicImportInCjs: false, chunkFileNames: '[name].js' }
    },

    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        const parts = Object.values(bundle).filter(file => file.type === 'chunk')
        const [first] = parts.splice(parts.findIndex(({ fileName }) => fileName === FILE), 1)
        parts.forEach(({ fileName }) => delete bundle[fileName])
        // The brackets around the first function tell the engine that it is called at once.
        const functions = [`'./${FILE}': (${asFunction(first)})`, ...parts.map(part => `'./${part.fileName}': ${asFunction(part)}`)]
        first.code = `${banner};(${LOADER})({\n${functions.join(',\n')}\n})`
      },
    },
  }
}

function asFunction({ code }: { code: string }) {
  return `function (exports, require) {${code}\n}`
}
