import type { Listener, Phone } from './shell'
import { Buffer } from 'node:buffer'
import { sleep } from '../../src/models/common/throttle'
import { OrderState } from '../../src/models/order/order'
import { latestOrder, SHOP_USER } from '../app/order/support'
import { BUILT_FOR } from './device'
import { expect, sessionOf, test } from './support'

const BUYER = '13800000002'
const NOTIFICATIONS = 'android.permission.POST_NOTIFICATIONS'

/** All that was said and asked, but for the notifications: that question comes some time after the start. */
const saidMeanwhile = ({ said }: Phone) => said.filter(text => text !== NOTIFICATIONS)

test('Android 13 is asked for the permissions that it knows; a refused notification says nothing', async ({ phone, request }) => {
  phone.choose = ([name]) => name.includes('POST_NOTIFICATIONS') ? 1 : name.includes('READ_MEDIA') ? 0 : undefined
  await phone.start({ lifeData: await sessionOf(request, BUYER) })
  await expect.poll(() => phone.said).toContain(NOTIFICATIONS)
  await phone.rest()
  expect(phone.said.at(-1)).toBe(NOTIFICATIONS)

  await phone.run(`uni.reLaunch({ url: '/pages/share/share' })`)
  await (await phone.view()).locator('uni-button', { hasText: '保存图片至相册' }).tap()
  await expect.poll(() => phone.said).toContain('保存成功')
})

for (const { name, system, position, reading } of [
  { name: 'a phone that knows only those of the maps', system: 'Android', position: 'authorized', reading: 0 },
  { name: 'an iPhone whose user thinks the permission over', system: 'iOS', position: 'not determined', reading: 7000 },
] as const) {
  test(`the backend learns the position in the world's coordinates from ${name}`, async ({ phone, backend, request }) => {
    phone.system = system
    phone.services.position = position
    phone.choose = ([name]) => /LOCATION|位置/.test(name) ? sleep(reading).then(() => 0) : undefined
    await phone.start({ lifeData: await sessionOf(request, BUYER) })
    await phone.run(`uni.reLaunch({ url: '/pages/pickUp/storeList' })`)
    await expect.poll(() => backend.calls('appGetStorage'), { timeout: 20_000 }).toHaveLength(1)
    const [{ myLat, myLng }] = await backend.calls('appGetStorage')
    expect([Number(myLng).toFixed(3), Number(myLat).toFixed(3)]).toEqual(['116.391', '39.907'])
  })
}

/** Opens the assistant's hold-to-talk button; the function sends it a touch. */
async function openVoiceInput(phone: Phone) {
  await phone.run(`uni.reLaunch({ url: '/pages/chat/vchat' })`)
  await expect.poll(() => phone.route).toBe('/pages/chat/vchat')
  const view = await phone.view()
  await view.getByLabel('语音输入').tap()
  const touches = [{ identifier: 0, clientX: 200, clientY: 760 }]
  return (event: string) => view.locator('.hold').dispatchEvent(event, { touches, changedTouches: touches })
}

test('after a failed recording the next one is made', async ({ phone, request }) => {
  await phone.start({ lifeData: await sessionOf(request, BUYER) })
  const touch = await openVoiceInput(phone)
  for (const recordings of [1, 2]) {
    await touch('touchstart')
    await expect.poll(() => phone.said.filter(text => text === '录音失败，请重试')).toHaveLength(recordings)
    expect(phone.recorder.recordings).toBe(recordings)
  }
})

test('Android asks for the microphone while the finger holds the button: no message is lost, and the next press records', async ({ phone, request }) => {
  phone.services.microphone = 'denied'
  await phone.start({ lifeData: await sessionOf(request, BUYER) })
  const touch = await openVoiceInput(phone)
  await phone.rest()
  phone.said.length = 0
  for (const answer of [1, 0]) {
    // To answer, the finger leaves the button; the phone may not tell.
    phone.choose = () => answer
    await touch('touchstart')
    await phone.rest()
  }
  expect(saidMeanwhile(phone)).toEqual(['android.permission.RECORD_AUDIO', 'android.permission.RECORD_AUDIO'])
  expect(phone.recorder.recordings).toBe(0)

  await touch('touchstart')
  await expect.poll(() => phone.recorder.recordings).toBe(1)
})

test('who closes the menu for a photo is told nothing, unlike after a failure', async ({ phone, backend, request }) => {
  phone.transfers.plus.gallery.pick = (_, failed: Listener) => phone.answer(failed, { message: 'No Permission' })
  await phone.start({ lifeData: await sessionOf(request, BUYER) })
  await phone.run(`uni.reLaunch({ url: '/pages/order/applyAfterSale?id=${latestOrder(backend, OrderState.Finished).id}' })`)
  const view = await phone.view()
  await view.locator('.claim .check-mark').first().tap()
  await phone.rest()
  phone.said.length = 0
  for (const choice of [-1, 1]) {
    phone.choose = () => choice
    await view.locator('.wd-upload__evoke').first().tap()
    await phone.rest()
  }
  expect(saidMeanwhile(phone)).toEqual(['拍摄', '从相册选择', '拍摄', '从相册选择', '图片选择失败'])
})

test('the version that counts is that of the running code; a whole app is installed by the system, and can be asked for again', async ({ phone, backend, request }) => {
  backend.world.files.set('/upload/app.apk', { type: 'application/octet-stream', bytes: Buffer.alloc(1) })
  await backend.trouble({ name: 'upgrade', body: { code: 0, data: { versionName: '3.0', upgradeInstall: 1, downloadUrl: `${BUILT_FOR}/upload/app.apk` } } })
  await phone.start({ lifeData: await sessionOf(request, BUYER) })
  const update = (await phone.view()).locator('uni-button', { hasText: '立即更新' })
  for (const installations of [['apk'], ['apk', 'apk']]) {
    await update.tap()
    await expect.poll(() => phone.services.installations).toEqual(installations)
  }
  expect(await backend.calls('upgrade')).toMatchObject([{ versionCode: '326', appVersion: 'J2.1.26(326)' }])
  await expect.poll(() => backend.calls('kelvarversion')).toMatchObject([{ version: '326' }])
})

test('a link to the open app leads to its page, once', async ({ phone, request }) => {
  await phone.start({ lifeData: await sessionOf(request, BUYER) })
  await phone.rest()
  await phone.services.openLink('tqyx://pages/about/about', { late: false })
  await expect.poll(() => phone.route).toBe('/pages/about/about')
  await phone.services.openLink('tqyx://pages/share/share', { late: true })
  await expect.poll(() => phone.route).toBe('/pages/share/share')
  phone.takeCall()
  await phone.rest()
  expect(phone.run('getCurrentPages().length')).toBe(3)
})

test('the delivery map shows the driver and the buyer, with their names', async ({ phone, backend, request }) => {
  const { bookCode } = latestOrder(backend, OrderState.Shipped)
  await phone.start({ lifeData: await sessionOf(request, SHOP_USER) })
  await phone.run(`uni.reLaunch({ url: '/pages/order/deliveryInfo?id=${bookCode}' })`)
  await expect.poll(() => phone.route).toBe('/pages/order/deliveryInfo')
  const view = await phone.view()
  await expect.poll(() => view.evaluate(() => (window as any).labelsInSight?.())).toEqual(['司机位置', '收货地址'])
})

test('a photo that the phone can\'t compress is told', async ({ phone, request }) => {
  phone.system = 'iOS'
  phone.choose = texts => texts.indexOf('从相册选择')
  await phone.start({ lifeData: await sessionOf(request, '13800000007') })
  await expect.poll(() => phone.route, { timeout: 60_000 }).toBe('/pages/shippingOrder/shippingOrder')
  await phone.run(`uni.navigateTo({ url: '/pages/shippingOrder/afterSaleManage' })`)
  await expect.poll(() => phone.route).toBe('/pages/shippingOrder/afterSaleManage')
  const view = await phone.view()
  await view.locator('uni-button', { hasText: '确认收货' }).first().tap()
  await view.getByText('选择图片').tap()
  await expect.poll(() => phone.toast).toBe('压缩失败!')
})

test('a longer message can be read whole', async ({ phone, request }) => {
  phone.choose = ([text]) => text.includes('补采单') ? 1 : undefined
  await phone.start({ lifeData: await sessionOf(request, '13800000005') })
  await phone.run(`uni.reLaunch({ url: '/pages/supplier/replenishment?supplierId=501' })`)
  await expect.poll(() => phone.route).toBe('/pages/supplier/replenishment')
  const view = await phone.view()
  await view.locator('uni-button', { hasText: '接 单' }).first().tap()
  await view.locator('.wd-popup input').fill('12')
  await view.locator('uni-button', { hasText: '立即接单' }).tap()
  await expect.poll(() => phone.toast).toBe('接收补采单成功！')
})
