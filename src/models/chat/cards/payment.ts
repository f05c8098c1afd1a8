import type { Json } from '../../common/json'
import type { Fen } from '../../common/money'
import type { AppPayType } from '../../order/payment'
import { sameCode } from '../../common/codes'
import { isPresent, recordOf, textOf } from '../../common/json'
import { priceValue } from '../../common/money'
import { parseJson } from '../../common/texts'
import { PayType } from '../../order/payment'
import { cardOfType } from '../reply/cardMarkup'

export interface PayData {
  bookCode: string
  /** The amount that the agent names; the order's own amount has priority. */
  waitPayPrice: number
  payType: AppPayType
}

const NEEDED = ['interfaceType', 'bookCode', 'waitPayPrice', 'payStyle']

/** The payment that an answer asks for; undefined unless it names an order and an amount. */
export function payDataIn(text: string): PayData | undefined {
  const body = cardOfType(text, 'json')?.body ?? ''
  // The agent sometimes loses the opening quote of the code.
  const card = parseJson(body.replace(/"bookCode":(\d+")/g, '"bookCode":"$1'))
  const { bookCode, payPrice, waitPayPrice = payPrice, payType } = card === undefined ? salvaged(body) : recordOf(recordOf(card).data ?? card)
  if (!bookCode || !isPresent(waitPayPrice))
    return undefined
  return {
    bookCode: textOf(bookCode),
    waitPayPrice: priceValue(waitPayPrice as Fen),
    payType: sameCode(payType, PayType.Alipay) ? PayType.Alipay : PayType.Wechat,
  }
}

/** The needed fields of a body that isn't valid JSON; empty unless all of them are found. */
function salvaged(body: string): Json {
  const fields = NEEDED.map(name => [name, new RegExp(`"${name}"\\s*:\\s*"?(\\d+)`).exec(body)?.[1]])
  return fields.every(([, digits]) => digits) ? Object.fromEntries(fields) : {}
}
