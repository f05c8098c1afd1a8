/** Measures the built app in Chromium, beside an app of the same runtime whose screens are empty. */
import type { Start } from './measures'
import { spawn } from 'node:child_process'
import { once } from 'node:events'
import { rmSync, statSync } from 'node:fs'
import { join } from 'node:path'
import { chromium } from '@playwright/test'
import { fillChatForBench, LAST_WORDS } from '../demo/areas/chat/bench'
import { fillForBench } from '../demo/areas/goods/bench'
import { fillInventoryForBench } from '../demo/areas/supplierGoods/bench'
import { startDemo } from '../demo/index'
import playwright from '../playwright.config.mjs'
import { loginAs, sessionOf } from '../tests/app/support'
import { BUILT_FOR } from '../tests/phone/device'
import { writeEmptyApp } from './emptyApp'
import { measureDeciphering, measureLabels, measurePhoneStart, measureScrolling, measureStart, measureStreaming, openPhone, openScreen, slowDown } from './measures'

const ROUNDS = 7
/** Milliseconds that each call takes while the app starts. */
const CALL = 100
const SHOP_BUYER = '13800000002'
const SUPPLIER = { mobile: '13800000005', id: 501 }
const CART = '/pages/cart/cart'
const CATEGORIES = '/pages/goods/goods'
const SEARCH = '/pages/goodsModule/goodsSearch'
const FOR_PHONES = ['-p', 'app']
const INVENTORY = `/pages/supplier/inventory?id=${SUPPLIER.id}`

async function bench() {
  const emptyProject = writeEmptyApp()
  const folders = { app: join(emptyProject, 'dist/app'), empty: join(emptyProject, 'dist/empty'), phone: join(emptyProject, 'dist/phone'), emptyPhone: join(emptyProject, 'dist/emptyPhone') }
  await Promise.all([build('.', folders.app), build(emptyProject, folders.empty), build('.', folders.phone, FOR_PHONES), build(emptyProject, folders.emptyPhone, FOR_PHONES)])
  const app = await startDemo({ app: folders.app })
  const distant = await startDemo({ app: folders.app, pace: CALL })
  const empty = await startDemo({ app: folders.empty })
  const browser = await chromium.launch(playwright.use!.launchOptions)

  const session = await sessionOf((await openPhone(browser, app.url)).request, SHOP_BUYER)
  const firstStart = await openPhone(browser, distant.url)
  await loginAs(firstStart, SHOP_BUYER)
  await firstStart.goto('/')
  await firstStart.locator('.product-card').first().waitFor()
  const storageState = await firstStart.context().storageState()
  await firstStart.context().close()

  const ours: Start[] = []
  const theirs: Start[] = []
  const ourPhone: number[] = []
  const theirPhone: number[] = []
  const deciphering: number[] = []
  const labels: number[] = []
  for (let round = 0; round < ROUNDS; round++) {
    ours.push(await measureStart(browser, { url: distant.url, first: '.product-card', next: '/pages/minePack/systemSettings', storageState }))
    theirs.push(await measureStart(browser, { url: empty.url, first: 'uni-page-body', next: '/second' }))
    ourPhone.push(await measurePhoneStart(folders.phone, app.url, session))
    theirPhone.push(await measurePhoneStart(folders.emptyPhone, app.url))
    deciphering.push(await measureDeciphering(browser))
    labels.push(await measureLabels(browser))
  }

  const page = await openPhone(browser, app.url)
  await loginAs(page, SHOP_BUYER)
  const shop = await page.evaluate(() => JSON.parse(localStorage.getItem('lifeData')!).data.chooseRole.id)
  fillForBench(app.world, { roleCode: 2, relationCode: shop })
  await slowDown(page)
  async function scroll(route: string, prepare?: () => Promise<void>) {
    await page.goto('/')
    if (!await openScreen(page, route))
      return 'does not open'
    await prepare?.()
    return measureScrolling(page)
  }

  async function stream() {
    await loginAs(page, SHOP_BUYER)
    const { userCode } = app.world.users.find(({ info }) => info.mobile === SHOP_BUYER)!.info
    fillChatForBench(app.world, userCode, 'bench')
    await page.goto('/')
    await page.evaluate(key => localStorage.setItem(key, 'bench'), `vchat-currentchatId-${userCode}`)
    return await openScreen(page, '/pages/chat/vchat') ? measureStreaming(page, LAST_WORDS) : 'does not open'
  }

  async function scrollInventory() {
    fillInventoryForBench(app.world, SUPPLIER.id)
    // In the evening a reminder would come up over the list.
    app.trouble({ name: 'supplierReply_findAppSupplierStockRepurPromptNotice', times: Infinity, body: { code: 0, data: null } })
    await loginAs(page, SUPPLIER.mobile)
    return scroll(INVENTORY)
  }

  const both = (name: keyof Start, unit: string) => [ours, theirs].map(runs => median(runs.map(run => run[name]), unit))
  line('', 'app', 'empty screen', 'aim')
  line('start bundle, compressed', ...both('kilobytes', 'KB'), '300 KB')
  line('the phone\'s logic bundle', `${Math.round(statSync(join(folders.phone, 'app-service.js')).size / 1000)} KB`)
  line('a phone\'s start until its first call', median(ourPhone, 'ms'), median(theirPhone, 'ms'))
  line(`first product, at ${CALL} ms a call`, ...both('first', 'ms'))
  line('opening a screen', ...both('next', 'ms'))
  line('deciphering 100 prices', median(deciphering, 'ms'), '', '16 ms')
  line('building the bytes of 500 labels', median(labels, 'ms'), '', '500 ms')
  line('frames over 50 ms while scrolling, processor slowed fourfold')
  line('  a cart of 300 lines', await scroll(CART))
  line('  a search result of 2,000 goods', await scroll(SEARCH, () => page.getByText('搜索', { exact: true }).last().tap()))
  line('  the category tab', await scroll(CATEGORIES))
  line('  an inventory of 1,000 products', await scrollInventory())
  line('frames over 50 ms while a long answer streams, processor slowed fourfold')
  line('  a conversation of 200 records', await stream(), '', 'none')

  await browser.close()
  app.stop()
  distant.stop()
  empty.stop()
  rmSync(emptyProject, { recursive: true })
}

async function build(project: string, output: string, options = ['--mode', 'demo']) {
  const building = spawn('uni', ['build', ...options], { cwd: project, env: { ...process.env, UNI_OUTPUT_DIR: output, ...options === FOR_PHONES && { VITE_HOST: BUILT_FOR } }, stdio: ['ignore', 'ignore', 'inherit'] })
  const [code] = await once(building, 'exit')
  if (code)
    throw new Error('The build failed.')
}

function median(values: (number | undefined)[], unit: string): string {
  const middle = values.sort((a, b) => a! - b!)[Math.floor(values.length / 2)]
  return middle === undefined ? 'does not appear' : `${middle.toFixed(middle < 10 ? 1 : 0)} ${unit}`
}

function line(...cells: string[]) {
  console.log(cells.map((cell, n) => cell.padEnd(n ? 16 : 38)).join('').trimEnd())
}

bench().catch((error) => {
  console.error(error.message)
  process.exit(1)
})
