/*
 * Follows user actions from the click, exposure or page hook that records them to the request that
 * carries them off. Records gather in a queue shared by the tests, so beforeEach empties it and
 * fixes the clock. The tests drive time by fake timers, call the page hooks by hand, and read the
 * records from the last call of the mocked uni.request.
 */
import { afterAll, beforeEach, expect, it, vi } from 'vitest'
import { installPageTracking, pageScrollHandle } from '@/mixins/tracking/hotTapMinxins'
import { getProductParams } from '@/models/tracking/trackedProduct'
import { $storeAccess } from '@/store'
import { submitAllEvent, submitEventData, trackClick, trackExposure } from '@/utils/tracking/hotTapUtils'

// vi.hoisted runs this import ahead of the static ones above, so that uni exists by the time the
// store and the tracking modules are loaded.
await vi.hoisted(() => import('../fakeUni'))

const request = vi.mocked(uni.request)
type Sent = Record<string, unknown>
const sent = (call = -1): Sent[] => (request.mock.calls.at(call)![0].data as any).userActionList
/**
 * Answers the latest request. uni calls success for any HTTP status, and the tests expect even a
 * 500 to release the queue.
 */
const arrive = () => request.mock.lastCall![0].success!({ statusCode: 500 } as any)

function page(route: string, titleText: string) {
  return { $mpType: 'page', route, $page: { meta: { navigationBar: { titleText } } } }
}
const home = page('pages/index/index', '首页')
const search = page('pages/goodsModule/goodsSearch', '搜索')
let hooks: Record<string, (this: unknown) => void> = {}
// Catches the mixin that would go to the app, so that a test can call its hooks with a page as
// this.
installPageTracking({ mixin: (mixin: typeof hooks) => hooks = mixin } as any)

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2026-12-20T09:05:03') })
  vi.stubGlobal('getCurrentPages', () => [home, search])
  // Sends what the test before left in the queue. The request made by this goes into the mock too,
  // so mockClear has to come last.
  submitAllEvent()
  vi.clearAllTimers()
  request.mockClear()
})
afterAll(() => vi.useRealTimers())

it('sends five records with the sixth, and the next ones ten seconds after the answer', () => {
  for (let i = 0; i < 5; i++)
    trackExposure('homeList', { productId: i })
  expect(request).not.toHaveBeenCalled()
  trackExposure('homeList', { productId: 5 })
  expect(sent().map(({ productId }) => productId)).toEqual([0, 1, 2, 3, 4])
  arrive()
  // The true sends this record at once in a request of its own, while product 5 goes on waiting
  // for its ten seconds.
  submitEventData({ actionType: 4 }, true)
  expect(sent()).toHaveLength(1)
  vi.advanceTimersByTime(9999)
  expect(request).toHaveBeenCalledTimes(2)
  vi.advanceTimersByTime(1)
  expect(sent().map(({ productId }) => productId)).toEqual([5])
  // A record stays in storage until its request is answered.
  expect(uni.getStorageSync('cacheQueue')).toHaveLength(1)
  arrive()
  expect(uni.getStorageSync('cacheQueue')).toEqual([])
})

it('records who did what where, at that moment', () => {
  $storeAccess('userInfo', { userCode: 'u1', nickname: '小王', realname: '王芳' })
  trackClick('homeBanner', 'clickDetail', { productId: 3 })
  // The user changes before anything is sent, yet the first record must keep u1: the fields are
  // filled in at the tap, not at sending.
  $storeAccess('userInfo', { userCode: 'u2' })
  trackClick('somewhere')
  trackClick('')
  submitAllEvent()
  const [first, second, none] = sent()
  expect(first).toMatchObject({
    uuid: expect.stringMatching(/^[\da-f]{16}$/),
    userCode: 'u1',
    nickname: '王芳',
    actionType: 1,
    actionPosition: '1001',
    onclickType: '12',
    productId: 3,
    startTime: '2026-12-20 09:05:03',
    deviceType: 'huawei',
    appVersion: 'h5_202501',
    pageUrl: search.route,
    pageName: '搜索',
    previousPageUrl: home.route,
  })
  // An unknown position is still recorded, with an empty actionPosition, whereas the empty
  // position leaves no record.
  expect(second).toMatchObject({ userCode: 'u2', actionPosition: '', onclickType: '10' })
  expect(none).toBeUndefined()
})

// The visit ends at onHide, after 3000 ms. onUnload a minute later must neither add a record nor
// lengthen this one.
it('records each visit of a page once, also when the page is closed later', () => {
  hooks.onShow.call(home)
  vi.advanceTimersByTime(3000)
  hooks.onHide.call(home)
  vi.advanceTimersByTime(60_000)
  hooks.onUnload.call(home)
  submitAllEvent()
  expect(sent()).toEqual([expect.objectContaining({
    actionType: 2,
    actionPosition: '100',
    actionDuration: 3000,
    pageUrl: home.route,
    startTime: '2026-12-20 09:05:03',
    endTime: '2026-12-20 09:05:06',
  })])
})

it('records a stay every five seconds of scrolling, and a view when it has settled', () => {
  hooks.onShow.call(search)
  for (let i = 0; i < 120; i++) {
    vi.advanceTimersByTime(100)
    pageScrollHandle()
  }
  vi.advanceTimersByTime(4999)
  submitAllEvent()
  // A stay is recorded by the first scroll that comes more than 5000 ms after the last record: the
  // scroll at 5100 is exactly 5000 after 100, so the one at 5200 does it.
  expect(sent().map(({ actionType, actionDuration }) => [actionType, actionDuration])).toEqual([[3, 100], [3, 5200], [3, 10300]])
  vi.advanceTimersByTime(1)
  submitAllEvent()
  // The last scroll was at 12,000 ms, and five quiet seconds later the view is recorded with the
  // 17,000 ms since onShow.
  expect(sent()).toEqual([expect.objectContaining({ actionType: 2, actionDuration: 17_000 })])
  pageScrollHandle()
  hooks.onHide.call(search)
  expect(vi.getTimerCount()).toBe(0)
})

it('tells cart lines and catalogue products apart', () => {
  // A cart line has a productId, so its own id becomes srcId; a catalogue product below is known
  // by its id alone.
  expect(getProductParams({ id: 1, productId: 2, productPic: 'a.jpg', normId: 3, unitPrice: 500, truePrice: '450', priceUnitName: '斤', typeId: 4 }))
    .toMatchObject({ srcId: 1, productId: 2, picUrl: 'a.jpg', productNormId: 3, skuValue: '5.00元/斤', productTruePrice: 450, productTypeId: 4 })
  // The picture with thumbnailType 1 wins over the first in the list and over picUrl.
  const picList = [{ thumbnailUrl: 'side.jpg' }, { thumbnailUrl: 'main.jpg', thumbnailType: 1 }]
  expect(getProductParams({ id: 1, picList, picUrl: 'old.jpg' }, { id: 3, truePrice: 450 }))
    .toMatchObject({ productId: 1, picUrl: 'main.jpg', productNormId: 3, productTruePrice: 450 })
})

it('a tap goes on when it can\'t be recorded', () => {
  const reported = vi.spyOn(console, 'error').mockImplementationOnce(() => {})
  vi.spyOn(uni, 'setStorageSync').mockImplementationOnce(() => {
    throw new Error('storage is full')
  })
  expect(() => trackClick('homeList', 'click', getProductParams({ id: 1, picList: null }))).not.toThrow()
  expect(reported).toHaveBeenCalledOnce()
})
