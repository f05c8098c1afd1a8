import type { ComponentPublicInstance } from 'vue'
import { twoLines } from '@/models/common/texts'

export interface PosterContent {
  /** Addresses of the product's picture and of the code that opens it. */
  picture: string
  code: string
  nickname: string
  productName: string
  price: string
}

export const CANVAS = 'myCanvas'
const ORANGE = 'rgb(255,83,29)'
const GREY = 'rgb(150,150,150)'
const BLACK = 'rgb(0,0,0)'
const MARGIN = 10

/** Draws the poster on the canvas of a component and answers the path of its picture. */
export async function drawPoster(content: PosterContent, width: number, height: number, host: ComponentPublicInstance): Promise<string> {
  const [picture, code] = await Promise.all([content.picture, content.code].map(pictureFile))
  const codeSize = Math.floor(width / 4)
  const codeLeft = width - 1.3 * codeSize
  const context = uni.createCanvasContext(CANVAS, host)

  const write = (text: string, x: number, y: number, size: number, color: string) => {
    context.setFillStyle(color)
    context.setFontSize(size)
    context.fillText(text, x, y)
    return context.measureText(text).width
  }

  context.setFillStyle('#ffffff')
  context.fillRect(0, 0, width, height)
  context.drawImage(picture, 0, 0, width, width)
  context.drawImage(code, codeLeft, width + 20, codeSize, codeSize)
  const nameWidth = write([...content.nickname].slice(0, 6).join(''), MARGIN, width + 30, 16, ORANGE)
  write('向您推荐了', nameWidth + 15, width + 30, 11, ORANGE)
  write('微信长按识别小程序码', codeLeft - 10, width + codeSize + 40, 10, GREY)
  context.setFontSize(16)
  twoLines(content.productName, width - codeSize - 50, text => context.measureText(text).width)
    .forEach((line, n) => write(line, MARGIN, width + 58 + n * 24, 16, BLACK))
  write('￥', MARGIN, width + 115, 13, ORANGE)
  write(content.price, 25, width + 115, 20, ORANGE)

  await new Promise<void>(resolve => context.draw(false, () => resolve()))
  return exportPicture(width, height, host)
}

/** Loads a picture, from the network too; fails when the address is no picture. */
async function pictureFile(src: string): Promise<string> {
  const { path } = await uni.getImageInfo({ src })
  return path
}

function exportPicture(width: number, height: number, host: ComponentPublicInstance): Promise<string> {
  return new Promise((resolve, reject) => {
    // The canvas reports that it is done a moment before its drawing can be read.
    setTimeout(() => uni.canvasToTempFilePath({
      canvasId: CANVAS,
      x: 0,
      y: 0,
      width,
      height,
      destWidth: 3 * width,
      destHeight: 3 * height,
      fileType: 'jpg',
      quality: 1,
      success: ({ tempFilePath }) => resolve(tempFilePath),
      fail: reject,
    }, host), 100)
  })
}
