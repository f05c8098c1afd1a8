import { config } from '@/config'

/** What a diagnostic record never carries, at any depth. */
const SECRET = /^(?:tokenData|token|X-Access-Token|Authorization|captchaCode|smsCode|loginName|.*(?:password|bankAccount|idCard).*)$/i

/** Posts a title and a record to the diagnostic service; nobody hears of a failure. */
export function logData(title: string, content?: object) {
  uni.request({
    url: `${config.diagnosticHost}/api/index/loginfo`,
    method: 'POST',
    data: { title, content: content ? withoutSecrets(content) : '暂无内容' },
    success: () => console.log('诊断记录', title),
    fail: () => {},
  })
}

function withoutSecrets(content: object): string {
  return JSON.stringify(content, (name, value) => SECRET.test(name) ? undefined : value)
}
