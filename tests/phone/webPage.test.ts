import { expect, test } from './support'

test('a web page gets none of the phone\'s own functions', async ({ phone }) => {
  await phone.start()
  await phone.run(`uni.reLaunch({ url: '/pages/otherModule/webview?url=${encodeURIComponent('https://foreign.test/')}' })`)
  await expect.poll(async () => (await phone.view()).evaluate('window.webPage')).toMatchObject({ address: 'https://foreign.test/', styles: { plusrequire: 'none' } })
})
