import type { Page } from '@playwright/test'
import { Buffer } from 'node:buffer'
import { humming, speechOf } from '../../../demo/areas/speech'
import { ImType } from '../../../src/models/chat/wire/imMessage'
import { recordOf } from '../../../src/models/common/json'
import { agree, pickFiles, told } from '../gestures'
import { expect, test } from '../support'
import { answers, ask, openAssistant } from './support'

const PICTURE = { name: 'a.png', mimeType: 'image/png', buffer: Buffer.from('iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==', 'base64') }

const ownBubbles = (page: Page) => page.locator('.user-bubble')

/** Sends the hold-to-talk button a touch, `up` pixels above the place where the finger came down. */
function touch(page: Page, event: string, up = 0) {
  const touches = [{ identifier: 0, clientX: 200, clientY: 800 - up }]
  return page.locator('.hold').dispatchEvent(event, { touches, changedTouches: touches })
}

async function attach(page: Page, entry: string, file: typeof PICTURE) {
  await pickFiles([page.getByLabel('更多'), page.locator('.media-panel').getByText(entry)], file)
}

test('a recording is sent and transcribed; one that is slid away or closed is not, and none begins while an answer is awaited', async ({ page, backend }) => {
  const { agent, mailbox } = await openAssistant(page, backend)
  // On a busy machine, the browser's first microphone takes seconds.
  await page.evaluate(() => navigator.mediaDevices.getUserMedia({ audio: true }).then(() => {}))
  await page.locator('.input-bar textarea').fill('土豆')
  await page.getByLabel('语音输入').tap()
  await touch(page, 'touchstart')
  await touch(page, 'touchmove', 50)
  await expect(page.getByText('正在聆听...')).toBeVisible()
  await touch(page, 'touchmove', 51)
  await told(page, '已取消录音')
  await touch(page, 'touchend')

  await touch(page, 'touchstart')
  await page.locator('.recording').getByText('关闭').tap()
  await told(page, '已关闭录音')
  await touch(page, 'touchend')

  await touch(page, 'touchstart')
  // The microphone records in real time.
  await page.waitForTimeout(2500)
  await touch(page, 'touchend')
  await expect(ownBubbles(page)).toContainText(speechOf(backend.world).transcript)
  await expect(answers(page).first()).toContainText('语音收到了')
  expect(mailbox.messages.filter(({ flow }) => flow === 'out')).toMatchObject([{ type: ImType.Audio }])
  expect(await backend.calls('speechRecognition')).toMatchObject([{ format: 'wav', rate: 16000, channel: 1, dev_pid: 80001 }])

  agent.pace.first = 60_000
  await page.getByText('查订单', { exact: true }).tap()
  await expect(page.getByText('我看看哈')).toBeVisible()
  await touch(page, 'touchstart')
  await told(page, '请等待,在思考中...')
  await expect(page.getByText('正在聆听...')).toBeHidden()
  await page.getByLabel('键盘输入').tap()
  await expect(page.locator('.input-bar textarea')).toHaveValue('土豆')
})

test('the desk\'s voices play and show their text, or tell why not', async ({ page, backend }) => {
  const { mailbox } = await openAssistant(page, backend)
  await ask(page, '你好')
  await expect(answers(page).first().getByLabel('复制')).toBeVisible()
  backend.world.files.set('/im/voice', humming('好'.repeat(100)))
  for (const path of ['gone', 'voice?sign=1', 'voice?sign=2'])
    mailbox.deliver(ImType.Audio, { url: `http://${mailbox.host}/im/${path}` })
  const [voice, again, gone] = [0, 1, 2].map(n => page.locator('.voice-message').nth(n))
  await expect(voice).toContainText(speechOf(backend.world).transcript)
  expect(await backend.calls('speechRecognition')).toHaveLength(1)

  await again.getByLabel('播放语音').tap()
  await expect(again).toContainText('20″')
  await voice.getByLabel('播放语音').tap()
  await expect(page.getByLabel('停止播放')).toHaveCount(1)
  await gone.getByLabel('转文字').tap()
  await told(page, '语音转文字失败：语音下载失败(404)')
})

test('auto-read begins with the newest answer and goes on with each new one', async ({ page, backend }) => {
  await page.addInitScript(() => speechSynthesis.getVoices = () => [])
  const { agent } = await openAssistant(page, backend)
  const spoken = async () => [...new Set((await backend.calls('speechSynthesis')).map(({ tex }) => tex))]
  for (const script of ['第一个回答', `**第二**${'菜'.repeat(250)}`]) {
    agent.script = script
    await ask(page, '你好')
    await expect(answers(page).first()).toContainText(script.slice(-3))
    await expect(answers(page).first().getByLabel('朗读')).toBeVisible()
  }
  await page.getByLabel('自动播报').tap()
  await expect.poll(spoken).toEqual([`第二${'菜'.repeat(198)}...`])
  await answers(page).first().getByLabel('停止朗读').tap()
  await expect(page.getByLabel('停止朗读')).toHaveCount(0)

  await backend.trouble({ name: 'speechSynthesis', status: 500, times: 9 })
  agent.script = '第三个回答'
  await ask(page, '你好')
  await told(page, '第三个回答')
  expect(await backend.calls('speechToken')).toHaveLength(1)
})

test('pictures wait for the user\'s own text, and a ready-made question leaves both; a document goes at once under its own name, and again with its question', async ({ page, backend }) => {
  const { mailbox } = await openAssistant(page, backend)
  const sentContext = () => recordOf(mailbox.messages.filter(({ flow }) => flow === 'out').pop()!.cloudCustomData)
  await attach(page, '相册', PICTURE)
  await expect(page.locator('.attachments .wd-upload__preview')).toHaveCount(1)
  await expect(page.getByText('深度思考')).toBeHidden()
  await page.locator('.input-bar textarea').fill('这个')
  await page.getByText('查一下购买的订单信息').tap()
  await expect(answers(page).first()).toContainText('这是您最近的订单')
  await expect(page.locator('.input-bar textarea')).toHaveValue('这个')
  await ask(page, '这个坏了')
  await expect(answers(page).first()).toContainText('图片收到了')
  expect(sentContext()).toMatchObject({ content: '这个坏了', pictures: [expect.stringMatching(/^http/)] })
  await expect(page.locator('.attachments .wd-upload__preview')).toHaveCount(0)

  const document = { name: '报价单.XLSX', mimeType: 'application/octet-stream', buffer: Buffer.from('1') }
  await backend.trouble({ name: 'fileUpload', status: 500 })
  await attach(page, '文件', document)
  await told(page, '上传失败')
  await page.locator('.input-bar textarea').fill('哪个便宜')
  await attach(page, '文件', document)
  await expect(answers(page).first()).toContainText('文件收到了')
  await expect(ownBubbles(page)).toHaveCount(4)
  await page.reload()
  await expect(ownBubbles(page).last()).toBeVisible()
  await expect(ownBubbles(page).first()).toContainText('报价单.XLSX')
  await answers(page).first().getByLabel('重新生成').tap()
  await agree(page)
  const fileList = [expect.objectContaining({ name: '报价单.XLSX', type: 'excel' })]
  const sent = () => mailbox.messages.filter(({ payload }) => payload.text === '哪个便宜').map(({ cloudCustomData }) => recordOf(cloudCustomData).fileList)
  await expect.poll(sent).toEqual([fileList, fileList])
})

test('what is typed or added while a sent picture is still uploading waits for the next question', async ({ page, backend }) => {
  await openAssistant(page, backend)
  const field = page.locator('.input-bar textarea')
  await backend.trouble({ name: 'imgupload', status: 500 })
  await attach(page, '相册', PICTURE)
  await expect(page.locator('.attachments .wd-upload__preview')).toHaveCount(1)
  const finishUpload = await backend.hold('imgupload')
  await field.fill('这个坏了')
  await page.getByLabel('发送', { exact: true }).tap()
  await field.fill('这个坏了能退吗')
  await attach(page, '相册', PICTURE)
  await expect(page.locator('.attachments .wd-upload__preview')).toHaveCount(2)
  finishUpload()
  await expect(ownBubbles(page)).toContainText('这个坏了')
  await expect(page.locator('.attachments .wd-upload__preview')).toHaveCount(1)
  await expect(field).toHaveValue('能退吗')
})
