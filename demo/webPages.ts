/** The web pages that the app shows, by path: title and text. */
const pages: Record<string, [string, string]> = {
  '/service.html': ['服务条款', '欢迎使用本平台。您在注册、登录和下单前，请阅读并同意本条款。'],
  '/tqxe_yinsi.html': ['隐私政策', '我们只为提供采购、配送和售后服务而使用您的个人信息。'],
  '/tax/login': ['电子税务局', '这里是演示用的税务局登录页。'],
  '/tax/invoice': ['电子发票', '这里是演示用的发票预览页。'],
  '/serviceLink/delivery': ['配送服务说明', '请在下单时选择送达时间，我们会在该时段内送货上门。'],
  '/serviceLink/refund': ['退换货服务说明', '商品有质量问题时，请在签收后及时申请售后。'],
}

export function webPage(path: string): string | undefined {
  if (!pages[path])
    return
  const [title, text] = pages[path]
  return `<!doctype html><html lang="zh-CN"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title><body style="margin:24px;color:#1f2329;font:15px/1.8 sans-serif"><h1 style="font-size:20px">${title}</h1><p>${text}</p></body></html>`
}
