import type { PermissionAnswer } from '@/platform/permissions'
import { confirm } from '@/platform/dialogs'
import { askPermission, explainPermission, openPermissionSettings } from '@/platform/permissions'
import { systemName } from '@/platform/runtime'
import { $storeAccess, store } from './index'

/** What the user reads while the system asks: title and reason. */
const explanations = {
  CAMERA: ['相机权限说明', '便于您使用该功能上传您的照片/图片/视频及用于更换头像、分享内容、下载、与客服沟通等场景中读取和写入相册和文件内容。'],
  WRITE_EXTERNAL_STORAGE: ['存储写入权限说明', '允许应用写入外部存储，用于保存照片/视频、更换头像、分享内容、下载和与客服沟通等。'],
  READ_EXTERNAL_STORAGE: ['读取空间/照片/相机拍照权限说明', '便于您使用该功能上传您的照片/图片/视频/相机拍照及用于更换头像、分享内容、下载、与客服沟通等场景中读取和写入相册和文件内容。'],
  CALL_PHONE: ['拨打/管理电话权限说明', '便于您使用该功能直接与客服、骑手以及商家进行电话联系'],
  RECORD_AUDIO: ['录音权限说明', '便于您使用该功能发送语音消息'],
  ACCESS_FINE_LOCATION: ['获取精确位置权限说明', '便于您使用该功能设置收货地址,商家位置,周围特产推荐,地图位置展示,骑手距离展示等场景'],
  BLUETOOTH_CONNECT: ['连接蓝牙设备权限', '如果禁用您将不能正常使用搜索及连接蓝牙打印机打印标签功能'],
  BLUETOOTH_SCAN: ['连接蓝牙设备权限', '如果禁用您将不能正常使用搜索及连接蓝牙打印机打印标签功能'],
} as const

export type Permission = keyof typeof explanations

/** Asks for a permission before the app uses it; only the answer 1 allows to go on. iOS asks by itself, later. */
export async function requestPermissions(name: Permission): Promise<PermissionAnswer> {
  if (systemName() === 'ios')
    return 1
  const [title, reason] = explanations[name]
  const close = store[name] ? undefined : explainPermission(title, reason)
  const answer = await askPermission(name)
  close?.()
  $storeAccess(name, answer === 1)
  if (answer !== 1 && answer !== 0)
    offerSettings()
  return answer
}

async function offerSettings() {
  if (await confirm('操作权限已被拒绝，请手动前往设置', { title: '提示', confirmText: '立即设置' }))
    openPermissionSettings()
}
