import { expect, it, vi } from 'vitest'
import { CallError } from '@/config/callError'
import { openAdviserChannel } from '@/platform/adviserChannel'
import { hasNim, withNim } from '@/utils/nimUtil'

await vi.hoisted(() => {
  vi.stubEnv('MODE', 'production')
  return import('../fakeUni')
})

it('outside the demo the older chats have no service, and say so instead of sending', async () => {
  expect([hasNim, openAdviserChannel]).toEqual([false, undefined])
  await expect(withNim(nim => nim.setBlocked('driver', true), '拉黑失败')).rejects.toBeInstanceOf(CallError)
  expect(uni.showToast).toHaveBeenCalledWith(expect.objectContaining({ title: '该聊天服务暂不可用' }))
})
