/*
 * Covers a picture's way from the chosen file to the stored one: the size check, the compressed
 * dimensions, the reading of the server's reply and the path of the full picture. The last test
 * joins these steps in usePictures, with the picker and the upload mocked, to see when a form may
 * hand over its list.
 */
import { afterEach, expect, it, vi } from 'vitest'
import { usePictures } from '@/components/form/usePictures'
import { compressedSize, isTooLarge, readPictureReply, transferFailureText } from '@/models/common/uploads'
import { thumbnail } from '@/utils/files/pictures'
import { takePictures, uploadPicFun } from '@/utils/files/uploads'

await vi.hoisted(() => import('../fakeUni'))
vi.mock('@/utils/files/uploads', () => ({ takePictures: vi.fn(), uploadPicFun: vi.fn() }))
// withLoading is a plain function and not a mock, so resetAllMocks leaves it running its work.
vi.mock('@/platform/dialogs', () => ({ toast: vi.fn(), withLoading: (_: string, work: () => unknown) => work() }))
Object.assign(uni, { getFileInfo: async () => ({ size: 1000 }) })

afterEach(() => vi.resetAllMocks())

// Code 0 is not enough for success, as the reply must also bring viewOssPath. Bodies that are no
// JSON, such as the page of a 502, must end in a message and not in an exception.
it.each([
  ['a stored picture', 200, '{"code":0,"data":{"viewOssPath":"a.jpg"}}', 'a.jpg', undefined],
  ['a picture that was not stored', 200, '{"code":0,"data":{}}', undefined, '图片比例或尺寸错误'],
  ['a refusal with a reason', 200, '{"code":1,"desc":"不支持的格式"}', undefined, '不支持的格式'],
  ['a failing server', 502, '<html>', undefined, '图片比例或尺寸错误'],
  ['a picture that is too large', 413, '', undefined, '图片内存过大，请压缩图片后再上传！'],
])('reads the reply to an upload: %s', (_, statusCode, data, url, message) => {
  const reply = { statusCode, data }
  expect(readPictureReply(reply)).toEqual({ result: url ? { success: true, url } : { success: false, error: reply }, message })
})

it('names the reason of an upload without a reply', () => {
  expect([600003, 7, undefined].map(transferFailureText)).toEqual(['网络中断', '上传失败，错误码7', '系统繁忙！'])
})

it('compares file sizes in hundredths of a megabyte', () => {
  // In hundredths 20.004 is still 20.00 and passes, 20.01 does not, and a limit of 0 means no
  // limit.
  const sizes = [[20.004, 20], [20.01, 20], [500, 0]]
  expect(sizes.map(([mb, limit]) => isTooLarge(mb * 1048576, limit))).toEqual([false, true, false])
})

// The long side of 4001 becomes 1920, and 3000 × 1920 / 4001 = 1439.6 is rounded down to 1439. A
// minSide of -1 switches off the exemption for small pictures.
it.each([
  ['keeps the size within the limit', 1000, 500, 600_000, -1, { width: 1000, height: 500 }],
  ['shortens the long side', 3000, 4001, 5_000_000, -1, { width: 1439, height: 1920 }],
  ['leaves small files alone', 4000, 3000, 511_999, -1, undefined],
  ['leaves small pictures alone', 640, 480, 600_000, 640, undefined],
])('compression %s', (_, width, height, bytes, minSide, size) => {
  expect(compressedSize({ width, height, bytes }, 1920, minSide)).toEqual(size)
})

// Only the size mark before the extension goes; the dot in the folder v1.2 must not be taken for
// that of the extension.
it('finds the full picture behind the path of a small copy', () => {
  expect(thumbnail('goods/v1.2/a_160X160.jpg', '160X160')).toMatch(/\/goods\/v1\.2\/a\.jpg$/)
  expect(thumbnail('https://pictures.test/a_160X160.jpg', '160X160')).toBe('https://pictures.test/a.jpg')
  expect(thumbnail(undefined, '160X160')).toBe('')
})

it('a form goes out only with every picture that its user sees', async () => {
  const { pictures, addPictures, getList } = usePictures({ propImg: ['given.jpg'], name: '照片', max: 3, min: 2, maxSize: 20, rate: '0' })
  expect(await getList()).toBe(false)

  vi.mocked(takePictures).mockResolvedValue(['new.jpg'])
  vi.mocked(uploadPicFun).mockResolvedValue({ success: false, error: 'offline' })
  await addPictures()
  expect(pictures.value.map(({ status }) => status)).toEqual(['success', 'fail'])
  expect(await getList()).toBe(false)

  vi.mocked(uploadPicFun).mockResolvedValue({ success: true, url: 'stored.jpg' })
  expect(await getList()).toEqual([{ url: 'given.jpg' }, { url: 'stored.jpg' }])
  // One upload from addPictures and one from each of the last two getList calls: getList tries
  // failed pictures again, and given.jpg is not uploaded.
  expect(uploadPicFun).toHaveBeenCalledTimes(3)
})
