import { compressedSize } from '@/models/common/uploads'
import { resizePicture } from '@/platform/media'

export interface CompressOptions {
  /** In pixels: the longest side after the compression, and that of pictures which are left as they are. */
  maxSize?: number
  minSize?: number
  fileType?: 'jpg' | 'png'
  /** From 0 to 1. */
  quality?: number
}

/** A smaller copy of a picture file, or the file itself when it is small enough. */
export async function compress(src: string, { maxSize = 1080, minSize = 640, fileType = 'png', quality = 0.9 }: CompressOptions = {}): Promise<string> {
  const [{ width, height }, { size }] = await Promise.all([uni.getImageInfo({ src }), uni.getFileInfo({ filePath: src })])
  const target = compressedSize({ width, height, bytes: size }, maxSize, minSize)
  return target ? resizePicture(src, target, fileType, quality) : src
}

/** Compresses one after another, for the phone's memory; what can't be compressed stays as it is. */
export async function batchCompress(paths: string[], options?: CompressOptions): Promise<string[]> {
  const compressed = []
  for (const path of paths)
    compressed.push(await compress(path, options).catch(() => path))
  return compressed
}
