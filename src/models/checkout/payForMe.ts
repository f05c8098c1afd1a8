import type { Fen } from '../common/money'

/** For this long after placing an order, a friend can pay it. */
export const PAY_FOR_ME_WITHIN = 30 * 60_000

export interface InvitedLine {
  productName: string
  productPic?: string | null
  amount: number
  truePrice?: Fen
  packgeUnitName?: string | null
  /** Takes the place of `packgeUnitName` in the order that the friend sees. */
  packgeTypeName?: string | null
}

export interface InvitedOrder {
  receiveName?: string | null
  bookTime?: number | null
  productList?: InvitedLine[] | null
}

/** The words with which a friend is asked to pay. */
export function invitation(appName: string, lines: InvitedLine[]) {
  const name = appName || 'Tarsel进货'
  return {
    title: `我在${name}挑了个好东西，请帮我付个款吧~`,
    summary: `${lines.slice(0, 3).map(({ productName }) => productName).join(',')};${name}，品质生活，快来一起享受吧~`,
  }
}
