/** Writes src/pages.json, the runtime's page list, from the page table. */
import type { PageSettings } from '../src/config/pageTable'
import { existsSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { COLUMN_WIDTH, firstPage, pageTable } from '../src/config/pageTable'

const src = join(__dirname, '../src')
const routes = Object.entries(pageTable)
const first = routes.findIndex(([route]) => route === firstPage)
routes.unshift(...routes.splice(first, 1))

function barButton({ id, text }: NonNullable<PageSettings['button']>) {
  return { titleNView: { buttons: [{ id, text, type: text ? 'none' : 'menu', fontSize: '14px', width: 'auto' }] } }
}

/** The tallest status bar, and below it the bar that the page draws itself. */
const OWN_BAR = '106px'

/**
 * On an iPhone the usual spinner hangs on the page's bounce, and stands at the very top. A page without a bounce, or
 * with a bar of its own, has the circle that Android always shows.
 */
function pullCircle({ pullDown, customBar, noBounce }: PageSettings) {
  return pullDown && (customBar || noBounce) && { pullToRefresh: { style: 'circle', ...(customBar && { offset: OWN_BAR }) } }
}

const pages = routes.map(([route, page]) => ({
  path: route.slice(1),
  style: {
    ...(page.title !== undefined && { navigationBarTitleText: page.title }),
    ...(page.customBar && { navigationStyle: 'custom' }),
    ...(page.pullDown && { enablePullDownRefresh: true }),
    'app-plus': {
      ...(page.noBounce && { bounce: 'none' }),
      ...pullCircle(page),
      ...(page.button && barButton(page.button)),
    },
    // Without a word of its own, the browser would take the phone's.
    'h5': {
      pullToRefresh: {},
      ...(page.button && barButton(page.button)),
    },
  },
}))

const tabs = routes.filter(([, page]) => page.tab).map(([route, page]) => ({ pagePath: route.slice(1), text: page.title }))

const list = `${JSON.stringify({
  easycom: {
    autoscan: false,
    custom: {
      '^wd-(.*)': 'wot-design-uni/components/wd-$1/wd-$1.vue',
    },
  },
  pages,
  globalStyle: {
    navigationBarTitleText: 'Tarsel进货',
    navigationBarBackgroundColor: '#ffffff',
    navigationBarTextStyle: 'black',
    backgroundColor: '#f5f6f7',
    // On tablets and unfolded phones, too, things are as big as in a column of this width.
    rpxCalcMaxDeviceWidth: COLUMN_WIDTH,
    rpxCalcBaseDeviceWidth: COLUMN_WIDTH,
    h5: { maxWidth: COLUMN_WIDTH },
  },
  // The app draws its own tab bar; the runtime only has to know which pages are tabs.
  tabBar: { height: '0px', color: '#646a73', selectedColor: '#07a35a', list: tabs },
}, null, 2)}\n`

// Builds that run side by side read the file: it is only touched when it changes.
const file = join(src, 'pages.json')
if (!existsSync(file) || readFileSync(file, 'utf8') !== list)
  writeFileSync(file, list)
