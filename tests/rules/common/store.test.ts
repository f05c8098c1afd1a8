/*
 * Checks what the store starts with and what it writes back to storage. The helper start fills the
 * fake uni storage and then loads the store anew, so each case gets a state built from its own
 * saved record. Changes made through $storeAccess or $uStore are then looked up in lifeData, or in
 * sessionList, which has a storage entry of its own.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import '../fakeUni'

/** A start of the app with what an earlier run left in storage. */
async function start(saved?: unknown, conversations: unknown = ['a']) {
  // Modules are cached, so without this reset the import below would hand back the store of the
  // case before. Storage must be filled ahead of that import.
  vi.resetModules()
  uni.setStorageSync('lifeData', saved ?? '')
  uni.setStorageSync('sessionList', conversations)
  return import('@/store')
}

beforeEach(() => vi.restoreAllMocks())

it.each([
  ['a fresh device', undefined, { loginRole: 3, hideProductPrice: true, msgSoundEnabled: true, apiVersion: '1.12', printPaperSize: '', sessionList: [], outStockIndex: undefined }],
  ['what was saved as false, 0 or empty', { hideProductPrice: false, outStockIndex: 0, msgSoundEnabled: false, loginRole: 0 }, { hideProductPrice: false, outStockIndex: 0, msgSoundEnabled: false, loginRole: 3, sessionList: ['a'] }],
  ['what is asked anew', { isDistributor: 'W1', shopCount: 4 }, { isDistributor: undefined, shopCount: 0 }],
])('starts from %s', async (_, saved, expected) => {
  const { store } = await start(saved)
  expect(store.$state).toMatchObject(expected)
})

it('saves the saved keys at once, each in its place', async () => {
  const { $storeAccess, store } = await start({ loginRole: 2 })
  $storeAccess('shopCount', 5)
  // shopCount is not one of the saved keys, so the record stays as it was.
  expect(uni.getStorageSync('lifeData')).toEqual({ loginRole: 2 })

  $storeAccess('chooseRole', { code: 2, id: 'S1', name: '一号店' })
  store.$uStore({ name: 'chooseRole.waiterName', value: '小周' })
  expect(uni.getStorageSync('lifeData')).toEqual({ loginRole: 2, chooseRole: { code: 2, id: 'S1', name: '一号店', waiterName: '小周' } })

  $storeAccess('sessionList', [{ id: 'p2p-1' }])
  expect(uni.getStorageSync('sessionList')).toEqual([{ id: 'p2p-1' }])
  expect(uni.getStorageSync('lifeData')).not.toHaveProperty('sessionList')
})

it('starts afresh from a record that was cut off, and saves nothing of it', async () => {
  const { $storeAccess } = await start('{"type":"object","data":{"loginRole":2,"tok')
  $storeAccess('autoLogin', true)
  expect(uni.getStorageSync('lifeData')).toEqual({ autoLogin: true })
})
