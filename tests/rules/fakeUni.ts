import { vi } from 'vitest'

const storage = new Map<string, string>()

/** As much of the runtime as services need: storage, and operations that record their calls. */
vi.stubGlobal('uni', {
  getStorageSync: (key: string) => JSON.parse(storage.get(key) ?? '""'),
  setStorageSync: (key: string, value: unknown) => storage.set(key, JSON.stringify(value)),
  getStorageInfoSync: () => ({ keys: [...storage.keys()] }),
  removeStorageSync: (key: string) => storage.delete(key),
  getDeviceInfo: () => ({ brand: 'huawei', deviceId: 'device-1' }),
  getAppBaseInfo: () => ({}),
  request: vi.fn(),
  navigateTo: vi.fn(),
  switchTab: vi.fn(),
  reLaunch: vi.fn(),
  $emit: vi.fn(),
  showToast: vi.fn(),
  showActionSheet: vi.fn(),
})
vi.stubGlobal('getCurrentPages', () => [])
