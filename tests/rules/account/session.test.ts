import type { ShopRecord } from '@/models/account/role'
import { beforeEach, expect, it, vi } from 'vitest'
import { CallError } from '@/config/callError'
import { api } from '@/config/http.api'
import { shopRole } from '@/models/account/role'
import { Step } from '@/models/cart/cartStep'
import { atPoint } from '@/models/pickUp/point'
import { $storeAccess, store } from '@/store'
import { phoneKeys } from '@/store/state'
import { forgetUser, refreshShopData, setStoreData, tokenRenew } from '@/utils/account/session'
import { editCarNum, getShopCount, inputCarNum } from '@/utils/cart/cart'
import { cachedOrder, cacheOrder } from '@/utils/order/orderCache'
import { logData } from '@/utils/tracking/diagnostics'

await vi.hoisted(() => import('../fakeUni'))
vi.mock('@/config/http.api', () => ({
  api: new Proxy<Record<string, unknown>>({}, { get: (calls, name: string) => calls[name] ??= vi.fn() }),
}))

const shop: ShopRecord = { restaurantCode: 'S1', restaurantName: '一号店', restaurantAddress: '中山路1号' }
const other: ShopRecord = { restaurantCode: 'S2', restaurantName: '二号店' }

/** Lets a call wait until its answer is given. */
function hold(call: any) {
  let answer = (_: unknown) => {}
  vi.mocked(call).mockReturnValueOnce(new Promise(resolve => answer = resolve))
  return (value: unknown) => answer(value)
}

beforeEach(() => {
  vi.resetAllMocks()
  forgetUser()
  $storeAccess('tokenData', { token: 'old', userCode: 'U1' })
  $storeAccess('userInfo', { id: 1, mobile: '138', nickname: '小王' })
  $storeAccess('chooseRole', shopRole(shop))
  $storeAccess('BDmainUserInfo', { nickname: '顾问' })
})

it.each<[string, () => void, string | undefined]>([
  ['stands', () => {}, 'new'],
  ['is dropped after a logout', forgetUser, undefined],
  ['is dropped after a shop switch', () => $storeAccess('tokenData', { token: 'of the other shop' }), 'of the other shop'],
])('a renewed token %s', async (_, meanwhile, token) => {
  const answer = hold(api.tokenRenew)
  const renewal = tokenRenew()
  meanwhile()
  answer('new')
  expect(await renewal.then(() => true, () => false)).toBe(Boolean(token))
  expect(store.tokenData?.token).toBe(token)
})

it('another shop is chosen once the session has followed, and stays out when that fails', async () => {
  const before = JSON.stringify(store.$state)
  vi.mocked(api.switchRestaurant).mockRejectedValueOnce(new CallError({ statusCode: 500 }))
  await expect(setStoreData(other)).rejects.toBeTruthy()
  expect(JSON.stringify(store.$state)).toBe(before)

  vi.mocked(api.switchRestaurant).mockResolvedValueOnce({ token: 'of the other shop' })
  await setStoreData(other)
  expect(store).toMatchObject({ chooseRole: { id: 'S2' }, tokenData: { token: 'of the other shop' }, hideProductPrice: false, BDmainUserInfo: undefined })
  expect(uni.reLaunch).toHaveBeenCalledWith(expect.objectContaining({ url: '/pages/index/index' }))
})

it.each<[string, ShopRecord, string | undefined]>([
  ['changes the name alone', shop, '王芳'],
  ['changes no other shop', other, undefined],
])('a late staff record %s', async (_, now, waiterName) => {
  const answer = hold(api.findByResTel)
  await setStoreData(shop)
  const role = { ...shopRole(now), receiveAdress: '河滨路2号' }
  $storeAccess('chooseRole', role)
  answer({ name: '王芳' })
  await new Promise(resolve => setTimeout(resolve))
  expect(store.chooseRole).toEqual({ ...role, waiterName })
})

it('a shop that is read anew keeps the address that was chosen, and the adviser', async () => {
  const choice = { receiver: '李姐', receiveTel: '139', receiveAdress: '河滨路2号', regionCode: '5201', lat: 26.5, bdTel: '137' }
  const ownAddress = { receiver: '小王', receiveTel: '138', receiveAdress: '中山路1号' }
  $storeAccess('chooseRole', { ...shopRole(shop), ...choice, isAddressPicked: true, ownAddress })
  vi.mocked(api.getUserRestaurantList).mockResolvedValue([other, { ...shop, restaurantName: '新名字', settlementMode: 2 }])
  await refreshShopData()
  expect(api.getUserRestaurantList).toHaveBeenCalledWith({ auditState: 8, page: 1, pageSize: 100, noTip: true })
  expect(store.chooseRole).toMatchObject({ ...choice, name: '新名字', settlementMode: 2 })
  expect(store.BDmainUserInfo).toEqual({ nickname: '顾问' })
  expect(api.switchRestaurant).not.toHaveBeenCalled()
})

it('a shop whose buyer picked no address gets its new one, with receiver and adviser', async () => {
  vi.mocked(api.getUserRestaurantList).mockResolvedValue([{ ...shop, restaurantAddress: '新华路9号', bdTel: '136', bdName: '吴磊' }])
  await refreshShopData()
  expect(store.chooseRole).toMatchObject({ receiveAdress: '新华路9号', receiver: '小王', receiveTel: '138', bdTel: '136', bdName: '吴磊' })
})

it.each<[string, () => Promise<ShopRecord[]>, boolean]>([
  ['an empty list', async () => [], false],
  ['no data', () => Promise.reject(new CallError({ statusCode: 200, data: { code: 0, data: null } })), false],
  ['an error status with code 0', () => Promise.reject(new CallError({ statusCode: 500, data: { code: 0 } })), true],
])('%s takes nobody\'s shop away', async (_, answer, fails) => {
  vi.mocked(api.getUserRestaurantList).mockImplementation(answer)
  expect(await refreshShopData().then(() => false, () => true)).toBe(fails)
  expect(store.chooseRole).toEqual(shopRole(shop))
})

it('a cart count is written to the counter that was asked for, and stays when it can\'t be read', async () => {
  vi.mocked(api.getAmount).mockResolvedValueOnce(5).mockResolvedValueOnce('3' as never).mockRejectedValue(new CallError({ statusCode: 500 }))
  await getShopCount()
  // No pick-up point has been chosen yet.
  await getShopCount(atPoint())
  await getShopCount()
  await getShopCount(atPoint())
  expect(store).toMatchObject({ shopCount: 5, PickUpShopCount: 3 })
})

it('an earlier cart count that comes late changes nothing', async () => {
  const answer = hold(api.getAmount)
  const earlier = getShopCount()
  vi.mocked(api.getAmount).mockResolvedValueOnce(5)
  await getShopCount()
  answer(4)
  await earlier
  expect(store.shopCount).toBe(5)
})

it.each([
  [Step.NormUp, 3],
  [Step.NormDown, 1],
  [Step.ProductUp, 6],
])('step %i that is answered without a count leads to %i', async (step, amount) => {
  vi.mocked(api.addCart).mockResolvedValueOnce(undefined)
  const product = { id: 3, productName: '土豆', shoppingCartCount: 5, normWeChartVo: [{ id: 7, normShoppingCartCount: 2 }] }
  expect(await editCarNum(0, product, step)).toMatchObject({ success: true, amount })
})

it.each([
  ['is left out', async () => undefined],
  ['is null', () => Promise.reject(new CallError({ statusCode: 200, data: { code: 0, data: null } }))],
])('a changed amount whose answer %s is the one that was sent', async (_, answer) => {
  vi.mocked(api.addAmount).mockImplementationOnce(answer)
  vi.mocked(api.addCart).mockImplementationOnce(answer)
  expect(await inputCarNum({ id: 5 }, 4)).toBe(4)
  expect(await editCarNum(0, { id: 3, productName: '土豆', normWeChartVo: [{ id: 7 }] }, Step.NormUp)).toMatchObject({ success: true, amount: 1 })
})

it('a step beyond the stock is answered before the shortage is reported', async () => {
  vi.mocked(api.addLackRecord).mockResolvedValue(true)
  const product = { id: 3, productName: '土豆', stockSale: 1, stockCount: 1, normWeChartVo: [{ id: 7, normShoppingCartCount: 1 }] }
  expect(await editCarNum(0, product, 1)).toEqual({ success: false })
  expect(api.addLackRecord).not.toHaveBeenCalled()
  await vi.waitFor(() => expect(api.addLackRecord).toHaveBeenCalledWith(expect.objectContaining({ productId: 3, stockCount: 1 })))
  expect(api.addCart).not.toHaveBeenCalled()
})

it('a diagnostic record holds no secret, however deep', () => {
  const secrets = { 'tokenData': { token: 'S1' }, 'X-Access-Token': 'S2', 'authorization': 'S3', 'payPassword': 'S4', 'keyPassword': 'S5', 'loginPassword': 'S6', 'password': 'S7', 'captchaCode': 'S8', 'smsCode': 'S9', 'loginName': 'S10', 'bankAccount': 'S11', 'companyBankAccount': 'S12', 'legalIdCardFront': 'S13' }
  logData('title', { ...secrets, options: { method: 'POST', data: [{ mobile: '138', ...secrets }] } })
  expect(vi.mocked(uni.request).mock.lastCall![0].data).toEqual({ title: 'title', content: '{"options":{"method":"POST","data":[{"mobile":"138"}]}}' })
})

it('the next user finds the phone\'s settings, and nothing of the one before', async () => {
  const secret = 'of the first user'
  const handedOver = ['cartList', 'cartOftenList', 'supplierCoupons', 'invoiceData', 'evaluatePopObj']
  const ofSupplier = ['supplierInfo', 'STATEMENTINFO', 'inventoryItem', 'aftersaleData', 'supplierPromptNoReplyRemindDate']
  for (const key of [...handedOver, ...ofSupplier, 'EYESTATE', 'EYESTATUS', 'vchat-asr-a.mp3'])
    uni.setStorageSync(key, secret)
  for (const name of Object.keys(store.$state).filter(name => !phoneKeys.has(name)))
    store.$uStore({ name, value: { userCode: secret } })
  cacheOrder('B1', { bookCode: secret })
  expect(cachedOrder('B1')).toEqual({ bookCode: secret })
  $storeAccess('msgSoundEnabled', false)
  uni.setStorageSync('location', { city: '遵义市' })

  forgetUser()

  expect(JSON.stringify([store.$state, uni.getStorageInfoSync().keys.map(key => [key, uni.getStorageSync(key)])])).not.toContain(secret)
  expect(store.$state).toMatchObject({ tokenData: undefined, chooseRole: undefined, sureOrderData: undefined, sessionList: [], imUnreadCount: 0, msgSoundEnabled: false })
  expect(uni.getStorageSync('location')).toEqual({ city: '遵义市' })
})
