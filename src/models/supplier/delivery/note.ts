import type { Choice } from '../../common/choices'
import type { Code } from '../../common/codes'
import type { Time } from '../../common/dates'
import type { SupplierProduct } from '../goods/product'
import { sameCode } from '../../common/codes'
import { parseTime } from '../../common/dates'
import { commaList, unique } from '../../common/lists'
import { ListState } from '../goods/product'

/** The supplier moves a note between these two; all later states are the warehouse's. */
export const NoteState = { ToShip: 0, OnItsWay: 1 } as const

export const NOTE_STATES: Choice<number>[] = [
  { value: NoteState.ToShip, label: '待发货', tone: 'orange' },
  { value: NoteState.OnItsWay, label: '配送中', tone: 'blue' },
  { value: 2, label: '收货中', tone: 'blue' },
  { value: 3, label: '已收货', tone: 'green' },
  { value: 4, label: '核实中', tone: 'blue' },
  { value: 5, label: '已核实', tone: 'green' },
  { value: 6, label: '上架中', tone: 'blue' },
  { value: 7, label: '已上架', tone: 'green' },
  { value: 8, label: '已完结' },
]

export const PRODUCT_STATES: Choice<number>[] = [
  { value: ListState.OnSale, label: '销售中' },
  { value: ListState.Unlisted, label: '已下架' },
  { value: ListState.LowStock, label: '库存不足' },
]

/** Shown when the backend answers a change of a note with false. */
export const NOT_DONE = '操作失败，请稍后重试！'

/** The delivery note for goods that the platform's warehouse keeps on deposit for the supplier. */
export interface DepositDeliveryNote {
  id: number
  takeOverCode: string
  depositTakeOverState: Code
  distributionNum?: number | null
  createBy?: string | null
  createTime?: string | null
  detailList?: DepositDeliveryLine[] | null
}

/** A note has one line for each of its products. */
export interface DepositDeliveryLine {
  /** Only on a line that is saved. */
  id?: number | null
  takeOverCode?: string | null
  productId: number
  productName: string
  skuValue?: string | null
  state?: Code | null
  priceUnit?: Code | null
  stockCount?: number | null
  picture?: string[] | null
  /** The pictures of a saved line, with commas between them. */
  picUrl?: string | null
  produceTime?: string | null
  /** The shelf life in days; a text while it is typed. */
  warrantyNum?: number | string | null
  distributionNum?: number | null
  /** 1: received. */
  takeOverState?: Code | null
  takeOverUserName?: string | null
  /** The receiver's mobile. */
  takeOverUser?: string | null
  takeOverTime?: string | null
  takeOverFile?: string | string[] | null
}

export function isToShip({ depositTakeOverState }: DepositDeliveryNote): boolean {
  return sameCode(depositTakeOverState, NoteState.ToShip)
}

export function isOnItsWay({ depositTakeOverState }: DepositDeliveryNote): boolean {
  return sameCode(depositTakeOverState, NoteState.OnItsWay)
}

export function isReceived({ takeOverState }: DepositDeliveryLine): boolean {
  return sameCode(takeOverState, 1)
}

export function picturesOf({ picture, picUrl }: DepositDeliveryLine): string[] {
  return picture ?? commaList(picUrl)
}

/** Adds a line for each product that has none. A product that was already saved in the note gets its saved line back. */
export function withProducts(lines: DepositDeliveryLine[], products: SupplierProduct[], saved: DepositDeliveryLine[]): DepositDeliveryLine[] {
  const added = products.filter(({ productId }) => productId).map(product => saved.find(({ productId }) => sameCode(productId, product.productId)) ?? newLine(product))
  return unique([...lines, ...added], 'productId')
}

/** Leaves out the product's `id`, which would be taken for the id of a saved line. */
function newLine({ productId, productName, skuValue, state, priceUnit, stockCount, picture, produceTime, warrantyNum }: SupplierProduct): DepositDeliveryLine {
  return { productId, productName, skuValue, state, priceUnit, stockCount, picture, produceTime, warrantyNum, distributionNum: 0 }
}

/** The leading digits of what was typed; nothing without any. */
export function shelfLife({ warrantyNum }: DepositDeliveryLine): number | undefined {
  const days = Number.parseInt(String(warrantyNum))
  return Number.isNaN(days) ? undefined : days
}

export function lineFault(line: DepositDeliveryLine, now: Time): string | undefined {
  if (!line.produceTime)
    return '生产日期不能为空，请检查!'
  if (parseTime(line.produceTime, 'y-m-d') > parseTime(now, 'y-m-d'))
    return '生产日期无效，请检查!'
  if ((shelfLife(line) ?? 0) < 1)
    return '保质期天数必须大于0,请检查!'
  return Number(line.distributionNum) ? undefined : '送货数量必须大于0,请检查!'
}

export function lineToSave(line: DepositDeliveryLine) {
  const { id, productId, productName, priceUnit, distributionNum, produceTime } = line
  return { id, productId, productName, priceUnit, distributionNum: Number(distributionNum), produceTime, warrantyNum: shelfLife(line) }
}
